using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a being says, on a piece of parchment over its head, or a picture without any. It says one thing at a time.</summary>
public sealed class PopText : Behaviour
{
    private const string Template = "UIResources/Prefabs/UI/Nameplates/PopText.prefab";
    private const int Padding = 12;

    /// <summary>In centimetres: a foe so near may strike the leader, who has to see what he announces.</summary>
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
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject made)
            return;
        made.Transform.SetParent(root.Transform, keepWorld: false);
        made.GetComponent<PopText>()!.StartSpeech(data, speaker);
    }

    /// <summary>What somebody says stands where his name would be.</summary>
    internal static bool IsSpeaking(GSprite somebody)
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
        // The dead say nothing any more, and what somebody stood on who has gone serves the next one.
        if (_data?.Sprite is not { CurrTrans: { } place, Action: not GActions.Death } || place != followTarget?.target) Close();
        else if (_data?.CurrentText is { } now)
        {
            if (now() is not { } words) Close();
            else if (words != label?.text) SetText(words);
        }
    }

    /// <summary>When a foe has gone out of the picture his words stay at its edge. They cover neither the leader nor what they warn him of, and his pet,
    /// which runs right behind him, leaves him free, too.</summary>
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
        if (data.BakSprite_Name is { Length: > 0 } look) background.spriteName = look;
        followTarget.target = speaker;
        followTarget.ManualUpdate();
        if (data.CurrentText == null) CallLater(Close, data.Times);
    }

    private void SetText(string words)
    {
        if (label == null || background == null || icon == null)
            return;
        label.text = words;
        var height = words.Length > 0 ? label.height + 2 * Padding : 0;
        icon.Transform.LocalPosition = new Vector3(0, Math.Max(0, height - Padding), 0);
        if (words.Length == 0) background.spriteName = "";
        background.Resize(Math.Max(icon.width, label.width + 2 * Padding), height + (icon.spriteName.Length > 0 ? icon.height : 0));
    }
}
