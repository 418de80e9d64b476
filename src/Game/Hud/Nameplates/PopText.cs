using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Speech bubble above a character, with text, an image or both. A character has at most one.</summary>
public sealed class PopText : Behaviour
{
    private const string Template = "UIResources/Prefabs/UI/Nameplates/PopText.prefab";
    private const int Padding = 12;

    /// <summary>In cm: an enemy this close may attack the player, so its speech bubble must not cover telegraphs.</summary>
    private const int AttackDistance = 1500;

    private static readonly List<PopText> All = [];

    public UILabel? label;
    public UISprite? background, icon;
    public UIFollowTarget? followTarget;
    public LabelPlacement? placement;

    private UIPopViewData? _data;

    public static void Show(SceneObject root, UIPopViewData data)
    {
        if (data.Sprite?.CurrTrans is not { } speaker)
            return;
        All.Find(other => other.followTarget?.target == speaker)?.Close();
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject created)
            return;
        created.Transform.SetParent(root.Transform, keepWorld: false);
        created.GetComponent<PopText>()!.StartSpeech(data, speaker);
    }

    /// <summary>Whether the character has a speech bubble. It replaces the nameplate.</summary>
    internal static bool IsSpeaking(GSprite sprite)
    {
        foreach (var bubble in All)
            if (bubble._data?.Sprite == sprite) return true;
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
        // The speaker has died, or his pooled model is used by another character.
        if (_data?.Sprite is not { CurrTrans: { } transform, Action: not GActions.Death } || transform != followTarget?.target) Close();
        else if (_data?.CurrentText is { } now)
        {
            if (now() is not { } text) Close();
            else if (text != label?.text) SetText(text);
        }
    }

    // Bubbles of enemies and of the player's pet move aside, so that they cover neither the player nor telegraphs. If a nearby enemy is
    // off-screen, its bubble stays at the edge of the screen.
    protected override void OnLateUpdate()
    {
        if (_data?.Sprite is not { } speaker || background == null || placement == null
            || Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        var makesWay = speaker == leader.Pet || scene.IsEnemy(speaker);
        if (makesWay && Global.InCircle(speaker.Coordinate, leader.Coordinate, AttackDistance))
            Transform.LocalPosition += new Vector3(placement.UpdateOffset(new(Transform.LocalPosition.X, Transform.LocalPosition.Y),
                new(background.width, background.height)), 0);
    }

    protected override void OnDestroyed() => All.Remove(this);

    private void StartSpeech(UIPopViewData data, Transform speaker)
    {
        if (label == null || background == null || icon == null || followTarget == null)
            return;
        _data = data;
        All.Add(this);
        icon.spriteName = data.Icon ?? "";
        SetText(data.CurrentText?.Invoke() ?? data.PopText ?? "");
        background.Transform.LocalPosition = data.OffSet;
        if (data.BakSprite_AtlasName is { Length: > 0 } atlas && EngineUtils.LoadAtlas(atlas) is { } own) background.atlas = own;
        if (data.BakSprite_Name is { Length: > 0 } style) background.spriteName = style;
        followTarget.target = speaker;
        followTarget.ManualUpdate();
        if (data.CurrentText == null) CallLater(Close, data.Times);
    }

    private void SetText(string text)
    {
        if (label == null || background == null || icon == null)
            return;
        label.text = text;
        var height = text.Length > 0 ? label.height + 2 * Padding : 0;
        icon.Transform.LocalPosition = new Vector3(0, Math.Max(0, height - Padding), 0);
        if (text.Length == 0) background.spriteName = "";
        background.Resize(Math.Max(icon.width, label.width + 2 * Padding), height + (icon.spriteName.Length > 0 ? icon.height : 0));
    }
}
