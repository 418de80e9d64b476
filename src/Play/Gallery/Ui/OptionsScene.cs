/*
 * Shows the system settings panel over the town terrain, once the base call has run.
 */
namespace Dawnmere.Play.Gallery;

public sealed class OptionsScene : TerrainScene
{
    public override string Name => "options";

    protected override string Terrain => "town";

    protected override void BuildContent()
    {
        base.BuildContent();
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
    }
}
