using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Names over the heads of those who have one.
public partial class GScene
{
    private const int LeaderColor = 0, OtherColor = 1, NpcColor = 2, MonsterColor = 3;

    private static readonly string[] NameColors = ["FFE19F", "F6ECD4", "76E446", "FFB08A"];

    private readonly Dictionary<GSprite, UILabel> _names = [];
    private SceneObject? _namePanel;

    private void FollowNames()
    {
        if (Global.MainCamera is not { } eye || !eye.Exists() || Global.UICamera is not { } screen)
            return;
        if (!_namePanel.Exists())
        {
            _namePanel = new SceneObject("Names", UIRoot.list[0].Host) { Layer = Layers.ByName("OBUI") };
            _namePanel.AddComponent(new UIPanel { depth = -100 });
        }
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (!HasName(sprite) || sprite.CurrTrans is not { } place)
            {
                HideName(sprite);
                continue;
            }
            if (!_names.TryGetValue(sprite, out var label))
                _names[sprite] = label = MakeName(sprite);
            var at = eye.WorldToScreen(place.Position + Vector3.UnitY * HeightOf(sprite));
            var isSeen = at.Z > 0 && at.X > -100 && at.X < Screen.WindowWidth + 100 && at.Y > -50 && at.Y < Screen.WindowHeight + 50;
            label.Host.SetActive(isSeen);
            if (isSeen) label.Transform.Position = screen.ScreenRay(new Vector2(MathF.Round(at.X), MathF.Round(at.Y))).Origin with { Z = 0 };
        }
    }

    private bool HasName(GSprite sprite) => sprite.SpriteType != GSpriteTypes.Monster || Preferences.ShowNames || sprite == _target || sprite == _hovered;

    private static double Scale(GSprite sprite) => sprite.SpriteType == GSpriteTypes.NPC ? ConfigNPCs.GetNPC3DResScaleByID(sprite.ExtensionID) : 1;

    private static float HeightOf(GSprite sprite) => sprite.SpriteType switch
    {
        GSpriteTypes.Monster => (float)(ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.Height ?? 2) + 0.2f,
        _ => 2.35f * (float)Scale(sprite),
    };

    private UILabel MakeName(GSprite sprite)
    {
        var kind = sprite.SpriteType switch
        {
            GSpriteTypes.Leader => LeaderColor,
            GSpriteTypes.NPC => NpcColor,
            GSpriteTypes.Monster => MonsterColor,
            _ => OtherColor,
        };
        var name = Global.GetLang(sprite.VSName ?? "");
        if (sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { Function.Length: > 0 } row)
            name = $"[C5A688]{Global.GetLang(row.Function)}[-]\n{name}";
        var label = UITools.AddChild<UILabel>(_namePanel!, "Name");
        (label.pivot, label.overflowMethod, label.fontSize, label.spacingY) = (UIPivot.Bottom, UIOverflow.ResizeFreely, 15, 1);
        (label.effectStyle, label.effectColor, label.color) = (UITextEffect.Outline, new Color(0, 0, 0, 0.75f), UITools.ParseColor(NameColors[kind]));
        label.text = name;
        return label;
    }

    private void HideName(GSprite sprite)
    {
        if (_names.Remove(sprite, out var label)) EngineObject.Destroy(label.OrNull()?.Host);
    }

    private void ForgetNames()
    {
        foreach (var label in _names.Values) EngineObject.Destroy(label.OrNull()?.Host);
        _names.Clear();
    }
}
