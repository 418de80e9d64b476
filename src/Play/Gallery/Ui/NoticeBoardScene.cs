namespace Dawnmere.Play.Gallery;

/// <summary>The notice board of the login, with the notices of the package.</summary>
public sealed class NoticeBoardScene : WidgetScene
{
    public override string Name => "notice board";

    protected override void BuildContent()
    {
        ConfigGongGaoTab.Instance.ParseGongGaoTabVO1XML(Read("Tabs.xml"));
        ConfigGongGaoTab.Instance.ParseGonggaoVO1XML(Read("Lines.xml"));
        UIManager.Instance.OpenUI(UIDefine.eGonggaoPart);

        static XElement Read(string name) => XElement.Parse(File.ReadAllBytes(ContentPath("package", "GongGao", name)))!;
    }
}
