namespace Dawnmere.Play.Gallery;

/// <summary>The state panel of a dungeon, and the result after it is cleared. With any argument only the state panel.</summary>
public sealed class DungeonScene : GameWindowScene
{
    private const int WellMap = 7;
    private const int WellQuest = 1025;

    public override string Name => "dungeon";

    protected override string Terrain => "cave";

    protected override int Map => WellMap;

    public override void TryOut() => UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, WellMap, false);

    protected override void OpenWindows()
    {
        Global.Data.roleData!.TaskDataList!.Add(new TaskData { DoingTaskID = WellQuest, DoingTaskVal1 = 4 });
        UIManager.Instance.OpenUI(UIDefine.DungeonStatePart);
        if (Arguments.Length == 0) UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, WellMap, true);
    }
}
