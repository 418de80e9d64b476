namespace Dawnmere.Play.Gallery;

/// <summary>Lines that tell the player something, and where they go when windows are open: "hints 52 15".</summary>
public sealed class HintScene : GameWindowScene
{
    private static readonly string[] Texts = ["背包已满", "现在不能传送", "界面下载失败，请检查网络后重试"];

    private double _next;
    private int _at;

    public override string Name => "hints";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        base.Update();
        if (GameTime.RealTime < _next)
            return;
        _next = GameTime.RealTime + 0.9;
        Super.HintMainText(Global.GetLang(Texts[_at++ % Texts.Length]));
    }

    protected override void OpenWindows()
    {
        if (Arguments.Length > 0) base.OpenWindows();
    }
}
