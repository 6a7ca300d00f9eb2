#include "engine/canvas/CanvasTypes.h"

#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/canvas/text/Font.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/OnScreenInput.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/type/Types.h"

namespace Engine {

void AddCanvasTypes(Types& types) {
  types.Module("Canvas")
      .Add<RectTransform, Canvas, Group, Clip, Graphic, Arrangement, Row, Column, Grid, Sprite, Font, Image, Label,
           Widget, Button, Toggle, Slider, ScrollBar, ScrollView, TextInput, DropDown, OnScreenInput>();
}

}  // namespace Engine
