namespace Dawnmere.Play.Gallery;

/// <summary>Short messages to the player, one after another. Arguments open panels, to check where the messages appear then: "hints 52
/// 15".</summary>
public sealed class HintScene : GameWindowScene
{
    private static readonly string[] Texts = ["背包已满", "现在不能传送", "界面下载失败，请检查网络后重试"];

    private double _nextHint;
    private int _count;

    public override string Name => "hints";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        base.Update();
        if (GameTime.RealTime < _nextHint)
            return;
        _nextHint = GameTime.RealTime + 0.9;
        Super.HintMainText(Global.GetLang(Texts[_count++ % Texts.Length]));
    }

    protected override void OpenWindows()
    {
        if (Arguments.Length > 0) base.OpenWindows();
    }
}
