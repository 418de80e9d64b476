using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a being says, on a piece of parchment over its head. It says one thing at a time.</summary>
public sealed class PopText : Behaviour
{
    private const string Template = "UIResources/Prefabs/UI/Heads/PopText.prefab";
    private const int Rim = 12;

    /// <summary>In centimetres: a foe so near may strike the leader, who has to see what he announces.</summary>
    private const int Near = 1500;

    /// <summary>In units: half of what the leader takes on the picture, and half of his name.</summary>
    private static readonly Vector2 OwnBody = new(50, 75), OwnName = new(80, 36);

    /// <summary>How much more he matters than ground that glows, of which a part is enough.</summary>
    private const float Worth = 20;

    private const float Pace = 8;

    private static readonly List<PopText> All = [];
    private static readonly List<(Vector2 Middle, Vector2 Reach, float Worth)> Seen = [];

    public UILabel? label;
    public UISprite? ground;
    public UIFollowTarget? follow;

    private UIPopViewData? _data;

    /// <summary>How far it has stepped aside from its head, in units.</summary>
    private Vector2? _aside;

    public static void Show(SceneObject root, UIPopViewData data)
    {
        if (data.Sprite?.CurrTrans is not { } speaker)
            return;
        All.Find(other => other.follow?.target == speaker)?.Close();
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject made)
            return;
        made.Transform.SetParent(root.Transform, keepWorld: false);
        made.GetComponent<PopText>()!.Say(data, speaker);
    }

    /// <summary>What somebody says stands where his name would be.</summary>
    internal static bool Speaks(GSprite somebody)
    {
        foreach (var said in All)
            if (said._data?.Sprite == somebody) return true;
        return false;
    }

    public void Close()
    {
        All.Remove(this);
        GameLoader.Instance.UnLoad(Host);
        _data?.OnClose?.Invoke();
        _data = null;
    }

    protected override void OnUpdate()
    {
        // The dead say nothing any more.
        if (follow?.target.Exists() != true || _data?.Sprite?.Action == GActions.Death) Close();
        else if (_data?.Words is { } now)
        {
            if (now() is { } words) Write(words);
            else Close();
        }
    }

    /// <summary>When a foe has gone out of the picture his words stay at its edge. They cover neither the leader nor what they warn him of.</summary>
    protected override void OnLateUpdate()
    {
        if (_data?.Sprite is not { } speaker || ground == null || Global.Data.GameScene is not { Leader: { } leader } scene || !scene.IsFoe(speaker) || !Global.InCircle(speaker.Coordinate, leader.Coordinate, Near)
            || Global.MainCamera.OrNull() is not { } eye)
            return;
        Look(eye, scene, leader);
        var at = new Vector2(Transform.LocalPosition.X, Transform.LocalPosition.Y);
        var aside = PlayerCamera.Clear(at, new(ground.width, ground.height), Seen) - at;
        _aside = _aside is { } now ? Vector2.Lerp(aside, now, MathF.Exp(-Pace * GameTime.Delta)) : aside;
        Transform.LocalPosition += new Vector3(_aside.Value, 0);
    }

    /// <summary>Finds on the picture what must be seen.</summary>
    private static void Look(Camera eye, GScene scene, GSprite leader)
    {
        Seen.Clear();
        if (leader.CurrTrans is not { } place)
            return;
        var head = At(place.Position + Vector3.UnitY * HeadPlates.HeightOf(leader));
        Seen.Add((head + new Vector2(0, OwnName.Y / 3), OwnName, Worth));
        Seen.Add((head - new Vector2(0, OwnBody.Y), OwnBody, Worth));
        foreach (var (middle, radius) in scene.Dangers.Places)
        {
            var ground = new Vector3(middle.X / 100f, place.Position.Y, middle.Y / 100f);
            var (at, edge) = (At(ground), At(ground + Vector3.Transform(Vector3.UnitX, eye.Transform.Rotation) * (radius / 100f)));
            Seen.Add((at, new Vector2(1, -eye.Transform.Forward.Y) * (edge.X - at.X), 1));
        }

        Vector2 At(Vector3 there) => eye.WorldToScreen(there) is var pixel ? (new Vector2(pixel.X, pixel.Y) - new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2) / BatchesUtil.PixelsPerUnit : default;
    }

    protected override void OnDestroyed() => All.Remove(this);

    private void Say(UIPopViewData data, Transform speaker)
    {
        if (label == null || ground == null || follow == null)
            return;
        _data = data;
        All.Add(this);
        Write(data.Words?.Invoke() ?? data.PopText ?? "");
        ground.Transform.LocalPosition = data.OffSet;
        if (data.BakSprite_Name is { Length: > 0 } look) ground.spriteName = look;
        follow.target = speaker;
        follow.ManualUpdate();
        if (data.Words == null) CallLater(Close, data.Times);
    }

    private void Write(string words)
    {
        if (label == null || ground == null || label.text == words)
            return;
        label.text = words;
        ground.Resize(label.width + 2 * Rim, label.height + 2 * Rim);
    }
}
