#include "engine/canvas/CanvasTypes.h"

#include "engine/canvas/Arrangement.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Font.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextInput.h"
#include "engine/canvas/TouchControl.h"
#include "engine/type/Types.h"

namespace Engine {

void AddCanvasTypes(Types& types) {
  types.Module("Canvas")
      .Add<Rect, Canvas, Group, Clip, Graphic, Arrangement, Row, Column, Grid, Sprite, Font, Image, Label, Widget,
           Button, Toggle, Slider, ScrollBar, ScrollView, TextInput, DropDown, TouchControl>();
}

}  // namespace Engine
