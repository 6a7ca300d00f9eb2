// Writes the templates of the skaters: their bodies, clothes, weapons and animations.
#include "engine/text/Format.h"
#include "generator/skaters/Animations.h"
#include "generator/skaters/Thumbnails.h"
#include "generator/skaters/Weapons.h"

#include <algorithm>
#include <map>

namespace Generator {

Materials MaterialsOf(const Build& build) {
  using enum MaterialSlot;
  return {{Team, "Looks/denim"},        {Cloth, "Looks/night"},   {Skin, build.m_skin},
          {Shell, "Looks/shell-white"}, {Face, build.m_skin},     {Helmet, "Looks/shell-white"},
          {Matte, "Skaters/matte"},     {Gloss, "Skaters/gloss"}, {Metal, "Skaters/metal"},
          {Glow, "Skaters/glow"}};
}

Materials MaterialsOf(const Build& build, const Garment& garment, const Surface& worn) {
  Materials materials = MaterialsOf(build);
  materials[worn.MaterialSlots().front()] = garment.m_mainMaterial;
  return materials;
}

namespace {

std::string Quoted(const std::string& text) { return '"' + text + '"'; }

std::string MaterialList(std::span<const MaterialSlot> slots, const Materials& materials) {
  std::vector<std::string> list;
  for (const MaterialSlot slot : slots) list.push_back(Quoted("Materials/" + materials.at(slot)));
  return Joined(list);
}

/// Writes the mesh of the faces with these material slots. Returns a node that shows it, as JSON, to be placed next to
/// the skeleton.
std::string SkinnedNode(Output& out, const std::string& name, const std::string& mesh, const Surface& surface,
                        std::span<const MaterialSlot> slots, const Materials& materials, bool castsShadow = true,
                        const char* meshFields = "") {
  std::vector<Bone> bones;
  out.WriteMesh(mesh, surface.ToMesh(slots, &bones), meshFields);
  std::vector<std::string> paths;
  for (const Bone bone : bones) paths.push_back(Quoted("../" + PathOf(bone)));
  return Format(R"(
{{ "name": "{0}", "components": [{{ "type": "SkinnedModel", "mesh": "Meshes/{1}", "castsShadow": {4},
  "materials": [{2}], "bones": [{3}] }}] }})",
                name, mesh, MaterialList(slots, materials), Joined(paths), castsShadow ? "true" : "false");
}

void WriteTemplate(Output& out, const std::string& path, const std::vector<std::string>& components,
                   const std::vector<std::string>& children) {
  out.Write("Templates/" + path + ".json",
            Format("{{ \"name\": \"{0}\", \"components\": [{1}],\n\"children\": [{2}] }}\n",
                   path.substr(path.rfind('/') + 1), Joined(components), Joined(children)));
}

std::string AnimatorOf(const std::string& folder) {
  return Format(R"(
{{ "type": "Animator", "graph": "Animations/{0}/Graph", "body": {{ "Hips": "B_Hips",
  "LeftHand": "B_Left_Hand", "RightHand": "B_Right_Hand", "LeftFoot": "B_Left_Foot", "RightFoot": "B_Right_Foot" }} }})",
                folder);
}

// The wardrobe

/// Writes a piece of clothing as a template. It has its own skeleton and animator, so that it can be shown with any
/// body.
void WritePiece(Output& out, const std::string& name, const Surface& surface, const Materials& materials) {
  const std::string model = SkinnedNode(out, "Model", "Skaters/" + name, surface, surface.MaterialSlots(), materials,
                                        true, R"(, "isOnDemand": true)");
  WriteTemplate(out, "Skaters/" + name, {AnimatorOf("Skater")}, {SkeletonNode(), model});
}

void WriteBareBodies(Output& out) {
  for (const Build& build : Builds) {
    Surface body = Mannequin(build, Detail::Close).Dressed();
    for (Surface::Quad& quad : body.m_quads) {
      if (quad.m_paint.m_slot == MaterialSlot::Face) quad.m_paint.m_slot = MaterialSlot::Skin;
    }
    WritePiece(out, Format("Body/{0}", build.m_name), body, MaterialsOf(build));
  }
}

/// Writes a garment's templates, and the asset that lists them.
void WriteGarment(Output& out, const Garment& garment) {
  std::vector<std::string> templates;
  for (const Build& build : Builds) {
    const std::string name =
        Format("Wardrobe/Part_{0}_{1}{2}", garment.m_kind, garment.m_name, garment.m_isFitted ? build.m_name : "");
    templates.push_back(Format("\n\"{0}Template\": \"Templates/Skaters/{1}\"", build.m_name, name));
    if (!garment.m_isFitted && templates.size() > 1) continue;
    Mannequin mannequin(build, Detail::Close);
    garment.m_putOn(mannequin);
    WritePiece(out, name, mannequin.Worn(), MaterialsOf(build, garment, mannequin.Worn()));
  }
  out.Write(Format("Cosmetics/Parts/{0}.json", garment.m_name),
            Format("{{ \"type\": \"Part\", \"Parts\": \"{0}\", {1} }}\n", garment.m_kind, Joined(templates)));
}

// The characters

struct Character {
  std::string m_name;
  std::string m_weapon;  // name of the weapon in the sounds of its hits
  const Build& m_build;
  std::vector<std::string_view> m_outfit;
  MoveSet m_moves;
  Props m_props;
};

Surface Dress(const Character& character, Detail detail) {
  Mannequin mannequin(character.m_build, detail);
  for (const std::string_view name : character.m_outfit) {
    std::ranges::find(Garments(), name, &Garment::m_name)->m_putOn(mannequin);
  }
  return mannequin.Dressed();
}

/// Returns the part of the body that players see of themselves in first person.
Surface ArmsOf(Surface body) {
  const auto isOfArm = [&](uint32_t vertex) {
    const Weights& weights = body.m_vertices[vertex].m_weights;
    float share = 0;
    for (const Side side : Sides)
      share += weights[Of(side, Arm)] + weights[Of(side, ForeArm)] + weights[Of(side, Hand)];
    return share > 0.75f;
  };
  std::erase_if(body.m_quads,
                [&](const Surface::Quad& quad) { return !std::ranges::all_of(quad.m_vertices, isOfArm); });
  return body;
}

/// Team colours and the character's skins find models by these names, and list materials in the order used here.
std::vector<std::string> ModelsOf(Output& out, const std::string& name, const Surface& surface, const Build& build,
                                  View view) {
  using enum MaterialSlot;
  const std::vector<MaterialSlot> present = surface.MaterialSlots();
  const std::vector<MaterialSlot> gear(std::ranges::lower_bound(present, Matte), present.end());
  const std::pair<const char*, std::vector<MaterialSlot>> groups[] = {
      {"Team", {Team}}, {"Body", {Cloth, Skin, Shell}}, {"Head", {Face, Helmet}}, {"Gear", gear}};
  std::vector<std::string> models;
  for (const auto& [group, slots] : groups) {
    if (std::ranges::find_first_of(slots, present) == slots.end()) continue;
    models.push_back(SkinnedNode(out, group, Format("Skaters/{0}/{1}", name, group), surface, slots, MaterialsOf(build),
                                 view == View::ThirdPerson));
  }
  return models;
}

Rigging RiggingOf(const Props& props, View view) {
  const std::string streak = Format(R"({{ "name": "Streak", "position": [0, {0}, 0], "components": [{{ "type": "Trail",
  "isEmitting": false, "lifetime": 0.16, "step": 0.03, "width": {1}, "widths": [[0, 0.3, 0, 3], [0.3, 1, 0, 0], [1, 0, -1.5, 0]],
  "colours": ["#FFFFFF40", "#FFFFFF00"], "materials": ["Materials/Skaters/streak"], "castsShadow": false }}] }})",
                                    props.m_bladeTip * 0.9f, view == View::FirstPerson ? 0.05f : 0.09f);
  return {props.m_hasSecondGrip, WeaponScale(view), props.m_bladeTip > 0 ? streak : ""};
}

/// Returns the components that a body needs in a match, as JSON.
std::vector<std::string> GameComponents(const Character& character, View view) {
  std::vector<std::string> attacks, components;
  for (const Move& move : character.m_moves.m_actions) {
    if (move.m_parameter == "Attack" && character.m_props.m_bladeTip > 0) attacks.push_back(Quoted(StateName(move)));
  }
  components.push_back(Format(R"({{ "type": "IsAttackingStateMachineEvent", "States": [{0}] }})", Joined(attacks)));
  components.emplace_back(R"({ "type": "SoundEmitter", "isDynamic": true })");
  components.push_back(Format(R"({{ "type": "CharacterSoundComponent",
  "InstigatorSwitches": [{{ "groupID": "Weapon", "ID": "{0}" }}] }})",
                              character.m_weapon));
  for (const char* type : {"SkateSounds", "SkateGround", "PlayerAnimationEventHandler"}) {
    components.push_back(Format(R"({{ "type": "{0}" }})", type));
  }
  if (character.m_props.m_hasSecondGrip) components.emplace_back(R"({ "type": "WeaponIKSolver" })");
  if (view == View::ThirdPerson) components.emplace_back(R"({ "type": "PlayerModelPostProcess" })");
  return components;
}

void WriteCharacter(Output& out, const Character& character, View view, const std::string& animations,
                    std::vector<std::string> components) {
  const bool isOwn = view == View::FirstPerson;
  const std::string name = character.m_name + (isOwn ? "Arms" : "");
  WriteAnimations(out, animations, character.m_moves, view, character.m_props);
  const Surface surface = isOwn ? ArmsOf(Dress(character, Detail::Close)) : Dress(character, Detail::Match);
  std::vector<std::string> children = ModelsOf(out, name, surface, character.m_build, view);
  children.insert(children.begin(), SkeletonNode(RiggingOf(character.m_props, view)));
  components.insert(components.begin(), AnimatorOf(animations));
  WriteTemplate(out, "Skaters/" + name, components, children);
}

void WriteCharacters(Output& out) {
  const Character classes[] = {
      {"SwordAndShield",
       "Sword",
       AverageMale,
       {"Jersey", "Trousers", "KneePads", "ElbowPads", "ShoulderPads", "PaddedGloves", "InlineSkates", "VisorHelmet"},
       SwordAndShieldMoves(),
       {.m_bladeTip = SwordTip}},
      {"Archer",
       "Bow",
       SkinnyFemale,
       {"Vest", "Leggings", "KneePads", "ElbowPads", "WristGuards", "SpeedSkates", "CapAndPonytail", "Quiver"},
       ArcherMoves(),
       {.m_hasBow = true, .m_throws = true}},
      {"LongSword",
       "LongSword",
       ChubbyMale,
       {"Armour", "Trousers", "KneePads", "ShoulderPads", "Gauntlets", "InlineSkates", "FullHelmet"},
       LongSwordMoves(),
       {.m_hasSecondGrip = true, .m_bladeTip = LongSwordTip}},
      {"Alchemist",
       "Flask",
       AverageFemale,
       {"Hoodie", "Shorts", "KneePads", "PaddedGloves", "QuadSkates", "GogglesAndMask", "Tanks"},
       AlchemistMoves(),
       {.m_throws = true}},
  };
  for (const Character& character : classes) {
    WriteCharacter(out, character, View::ThirdPerson, "Classes/" + character.m_name,
                   GameComponents(character, View::ThirdPerson));
    WriteCharacter(out, character, View::FirstPerson, "Classes/" + character.m_name + "Arms",
                   GameComponents(character, View::FirstPerson));
  }
  // A character for menus and samples. It is unarmed and uses only components of the engine.
  const Character plain{
      "Body",         "",
      AverageMale,    {"Jersey", "Trousers", "KneePads", "ElbowPads", "WristGuards", "InlineSkates", "StreetHelmet"},
      UnarmedMoves(), {.m_isHeard = false}};
  WriteCharacter(out, plain, View::ThirdPerson, "Skater", {});
}

// Weapons

std::string BowStringNodes(Output& out) {
  out.WriteMesh("Weapons/BowString", BowString());
  return Format(R"({{ "name": "Nock", "position": [0, 0, {0}] }}, {{ "name": "String", "components": [
{{ "type": "SkinnedModel", "mesh": "Meshes/Weapons/BowString", "materials": ["Materials/Skaters/matte"],
  "bones": ["..", "../Nock"] }}] }})",
                BowTip.z);
}

void WriteWeapon(Output& out, const Weapon& weapon) {
  Surface surface;
  weapon.m_draw(Pen(surface, Detail::Close));
  std::map<std::string, std::vector<MaterialSlot>> groups;
  for (const MaterialSlot slot : surface.MaterialSlots())
    groups[slot == MaterialSlot::Team ? "Team" : "Model"].push_back(slot);
  std::vector<std::string> children;
  for (const auto& [group, slots] : groups) {
    const std::string mesh = Format("Weapons/{0}{1}", weapon.m_name, group);
    out.WriteMesh(mesh, surface.ToMesh(slots));
    children.push_back(Format(R"(
{{ "name": "{0}", "components": [{{ "type": "Model", "mesh": "Meshes/{1}", "materials": [{2}] }}] }})",
                              group, mesh, MaterialList(slots, MaterialsOf(AverageMale))));
  }
  if (weapon.m_name == std::string_view("Bow")) children.push_back(BowStringNodes(out));
  WriteTemplate(out, Format("Weapons/{0}", weapon.m_name), {}, children);
}

}  // namespace

void Generate(Output& out) {
  WriteBareBodies(out);
  for (const Garment& garment : Garments()) WriteGarment(out, garment);
  WriteThumbnails(out);
  WriteCharacters(out);
  for (const Weapon& weapon : Weapons()) WriteWeapon(out, weapon);
}

}  // namespace Generator
