namespace Dawnmere.Play.Gallery;

/// <summary>The advice for parents that the login screen opens. The wheel scrolls it.</summary>
public sealed class AgeTipScene : WidgetScene
{
    public override string Name => "age rating";

    protected override void Fill() =>
        UIManager.Instance.OpenUI(UIDefine.AgeTip, Global.GetLang("适龄提示"), Source("package", "AgeTip.txt"));
}
