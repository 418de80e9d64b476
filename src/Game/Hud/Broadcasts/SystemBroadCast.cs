using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One line that everybody shall read: it passes from right to left and is gone.</summary>
public sealed class SystemBroadCast : UserControl
{
    private const string Template = "UIResources/Prefabs/UI/SystemNotice/SystemNotice.prefab";

    /// <summary>How far the line begins and ends beside its window, and seconds that it takes at least.</summary>
    private const int ScrollMargin = 200;
    private const int MinDuration = 9;

    public TweenPosition? tweenPos;
    public UILabel? tipsContent;

    public static SystemBroadCast? instance { get => field.OrNull(); private set; }

    /// <summary>A line that still passes gives way.</summary>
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
        (tweenPos.from, tweenPos.to, tweenPos.duration) = (new Vector3(ScrollMargin, 0, 0), new Vector3(-tipsContent.width - ScrollMargin, 0, 0),
            tipsContent.width / 100 + MinDuration);
        tweenPos.SetOnFinished(AfterMove);
        tweenPos.PlayForward();
        tweenPos.ResetToBeginning();
    }

    public void AfterMove() => GameLoader.Instance.UnLoad(Host);

    /// <summary>It stands still while nobody could read it.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (tweenPos != null) tweenPos.Enabled = !UIManager.Instance.HidesMessages;
    }

    /// <summary>Also with whatever it stands in.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameLoader.Instance.UnLoad(Host);
    }
}
