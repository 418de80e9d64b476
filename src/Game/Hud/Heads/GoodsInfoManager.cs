using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Names over the goods on the ground. Where many lie together the names stand above each other, so that all can be read.</summary>
public sealed class GoodsInfoManager : Behaviour
{
    private const int maxCount = 120, maxLowLevel = 40, LowLevel = 4, Behind = -101, Size = 15;

    /// <summary>Metres above the ground, pixels between two names, and how fast a name gives way.</summary>
    private const float BaseHeight = 1, Gap = 2, Speed = 14;

    private readonly List<Label> _shown = [];
    private readonly Stack<UILabel> _free = [];

    private static GoodsInfoManager? _instance;

    /// <summary>Comes with the first name; null while there is no interface.</summary>
    public static GoodsInfoManager? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
            {
                var thing = new SceneObject("Goods", root.Host) { Layer = root.Host.Layer };
                thing.AddComponent(new UIPanel { depth = Behind });
                _instance = thing.AddComponent<GoodsInfoManager>();
            }
            return _instance.OrNull();
        }
    }

    /// <summary>Names a pack. Of plain goods only so many have names at a time, so that good ones always find room.</summary>
    public void AddInfo(Transform target, string name, int AutoID, string color, int goodsQuality)
    {
        if (name.Length == 0 || _shown.Count >= maxCount || _shown.Exists(label => label.Pack == AutoID)
            || goodsQuality <= LowLevel && _shown.Count(static label => label.Quality <= LowLevel) >= maxLowLevel)
            return;
        var text = _free.TryPop(out var free) ? free : Make();
        (text.text, text.color) = (name, Colors.GetWithColor(color));
        text.Host.SetActive(true);
        _shown.Add(new Label(AutoID, goodsQuality, target, text));
    }

    public void RemoveDisplay(int AutoID)
    {
        if (_shown.FindIndex(label => label.Pack == AutoID) is not (>= 0 and var index))
            return;
        _shown[index].Text.Host.SetActive(false);
        _free.Push(_shown[index].Text);
        _shown.RemoveAt(index);
    }

    protected override void OnLateUpdate()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        for (var i = 0; i < _shown.Count; i++) Follow(_shown[i], i);
    }

    /// <summary>The names that came first keep their places, later ones go up until there is room.</summary>
    private void Follow(Label label, int count)
    {
        var at = Global.MainCamera!.WorldToScreen(label.Target.Position + Vector3.UnitY * BaseHeight);
        label.IsSeen = at.Z > 0 && at.X > 0 && at.X < Screen.WindowWidth && at.Y > 0 && at.Y < Screen.WindowHeight;
        if (label.Text.Host.ActiveSelf != label.IsSeen) label.Text.Host.SetActive(label.IsSeen);
        if (!label.IsSeen)
            return;
        var unit = Screen.WindowHeight / 720f;
        (label.Centre, label.Half) = (new Vector2(at.X, at.Y), new Vector2(label.Text.width, label.Text.height) * (unit / 2));
        for (var other = 0; other < count; other++)
            if (_shown[other] is { IsSeen: true } first && label.Hides(first))
            {
                label.Centre.Y = first.Centre.Y + first.Half.Y + label.Half.Y + Gap;
                other = -1;
            }
        var lift = label.Centre.Y - at.Y;
        label.Lift = MathF.Abs(label.Lift - lift) < 0.5f ? lift : float.Lerp(lift, label.Lift, MathF.Exp(-Speed * GameTime.Delta));
        var place = label.Text.Transform;
        place.Position = Global.UICamera!.ScreenToWorld(new Vector3(MathF.Round(at.X), MathF.Round(at.Y + label.Lift), 0));
        place.LocalPosition = place.LocalPosition with { Z = 0 };
    }

    private UILabel Make()
    {
        var text = UITools.AddChild<UILabel>(Host, "Name");
        (text.fontSize, text.overflowMethod, text.effectStyle, text.effectColor) = (Size, UIOverflow.ResizeFreely, UITextEffect.Outline, new Color(0, 0, 0, 0.65f));
        return text;
    }

    private sealed class Label(int pack, int quality, Transform target, UILabel text)
    {
        public readonly int Pack = pack, Quality = quality;
        public readonly Transform Target = target;
        public readonly UILabel Text = text;
        public Vector2 Centre, Half;
        public float Lift;
        public bool IsSeen;

        public bool Hides(Label other) => MathF.Abs(Centre.X - other.Centre.X) < Half.X + other.Half.X && MathF.Abs(Centre.Y - other.Centre.Y) < Half.Y + other.Half.Y + Gap - 0.01f;
    }
}
