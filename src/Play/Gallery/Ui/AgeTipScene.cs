namespace Dawnmere.Play.Gallery;

/// <summary>The age rating text that the login screen opens. The mouse wheel scrolls it.</summary>
public sealed class AgeTipScene : WidgetScene
{
    public override string Name => "age rating";

    protected override void BuildContent()
    {
        UIManager.Instance.OpenUI(UIDefine.AgeTip, Global.GetLang("适龄提示"));
        var panel = UIManager.Instance.GetIPanelByUIDefine(UIDefine.AgeTip)!.GetObj()!.GetComponent<AgeTip>()!;
        panel.lblTitle!.text = Global.GetLang("适龄提示");
        panel.lblContent!.text = string.Join('\n', File.ReadAllLines(ContentPath("package", "AgeTip.txt")).Select(Global.GetLang));
    }
}
