using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A system message that scrolls once from right to left across the screen.</summary>
public sealed class SystemBroadCast : UserControl
{
    private const string Template = "UIResources/Prefabs/UI/SystemNotice/SystemNotice.prefab";

    /// <summary>The text starts this far to the right of its origin, and scrolls until its end is as far to the left.</summary>
    private const int ScrollMargin = 200;
    /// <summary>In seconds: the duration for an empty text. Wider texts take longer.</summary>
    private const int MinDuration = 9;

    public TweenPosition? tweenPos;
    public UILabel? tipsContent;

    public static SystemBroadCast? instance { get => field.OrNull(); private set; }

    /// <summary>Shows a message. It replaces one that is still scrolling.</summary>
    public static void ShowBroadCast(Component parent, string message)
    {
        instance ??= (GameLoader.Instance.LoadAssetSync(Template) as SceneObject)?.GetComponent<SystemBroadCast>();
        if (instance is not { } line)
            return;
        EngineUtils.AddChild(parent.Host, line.Host, takeOldTransform: false);
        line.InitTextLbl(message);
    }

    public void InitTextLbl(string text)
    {
        if (tipsContent != null) tipsContent.text = text;
        MoveText();
    }

    public void MoveText()
    {
        if (tweenPos == null || tipsContent == null)
            return;
        (tweenPos.from, tweenPos.to, tweenPos.duration) = (new Vector3(ScrollMargin, 0, 0),
            new Vector3(-tipsContent.width - ScrollMargin, 0, 0),
            tipsContent.width / 100 + MinDuration);
        tweenPos.SetOnFinished(AfterMove);
        tweenPos.PlayForward();
        tweenPos.ResetToBeginning();
    }

    public void AfterMove() => GameLoader.Instance.UnLoad(Host);

    // Pauses the text while a cutscene or loading screen hides messages.
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (tweenPos != null) tweenPos.Enabled = !UIManager.Instance.HidesMessages;
    }

    // Unloads the message here as well, because it may be destroyed together with its parent.
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameLoader.Instance.UnLoad(Host);
    }
}
