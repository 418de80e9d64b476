namespace Dawnmere.Play.Gallery;

/// <summary>The advice for parents that the login screen opens. The wheel scrolls it.</summary>
public sealed class AgeTipScene : WidgetScene
{
    public override string Name => "age rating";

    protected override void BuildContent()
    {
        UIManager.Instance.OpenUI(UIDefine.AgeTip, Global.GetLang("适龄提示"));
        var panel = UIManager.Instance.GetIPanelByUIDefine(UIDefine.AgeTip)!.GetObj()!.GetComponent<AgeTip>()!;
        (panel.lblTitle!.text, panel.lblContent!.text) = (Global.GetLang("适龄提示"), string.Join('\n', File.ReadAllLines(ContentPath("package", "AgeTip.txt")).Select(Global.GetLang)));
    }
}
