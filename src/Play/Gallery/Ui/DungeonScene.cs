namespace Dawnmere.Play.Gallery;

/// <summary>What a dungeon tells while one is in it, and when it is cleared.</summary>
public sealed class DungeonScene : GameWindowScene
{
    private const int Well = 7, DownTheWell = 1025;

    public override string Name => "dungeon";

    protected override string Terrain => "cave";

    protected override int Map => Well;

    public override void TryOut() => UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, Well, false);

    protected override void OpenWindows()
    {
        Global.Data.roleData!.TaskDataList!.Add(new TaskData { DoingTaskID = DownTheWell, DoingTaskVal1 = 4 });
        UIManager.Instance.OpenUI(UIDefine.DungeonStatePart);
        if (Arguments.Length == 0) UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, Well, true);
    }
}
