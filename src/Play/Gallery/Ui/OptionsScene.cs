namespace Dawnmere.Play.Gallery;

/// <summary>The options, over the town.</summary>
public sealed class OptionsScene : LandScene
{
    public override string Name => "options";

    protected override string Land => "town";

    protected override void Fill()
    {
        base.Fill();
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
    }
}
