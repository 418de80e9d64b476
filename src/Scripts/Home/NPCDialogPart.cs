using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Home;

/// <summary>A talk with a villager, and the quest that he has. It ends by itself when the hero walks away.</summary>
public sealed class NPCDialogPart : DefaultPanel
{
    private const double FarAway = 700;

    public UILabel Title = null!, Trade = null!, Words = null!, QuestName = null!, Reward = null!;
    public GButton CloseBtn = null!, QuestBtn = null!;

    private GSprite? _villager;
    private int _id, _shown = -1;
    private double _nextLook;

    public override void OnEnter(object?[] args)
    {
        if (args is not [int id, ..] || ConfigNPCs.GetNPCVOByID(id) is not { } row)
            return;
        (_id, _villager) = (id, ObjectsManager.FindSpriteByExtensionID(id));
        (Title.text, Trade.text) = (Global.GetLang(row.SName), Global.GetLang(row.Function));
        // The server may know that a quest has sent the hero here.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CLICKON, new CS_ClickOn { RoleId = Global.Data.roleData!.RoleID, MapCode = Global.Data.roleData.MapCode, NpcId = id }, inWorld: true);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
        QuestBtn.OnClick = _ => Answer();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Pace.IsDue(ref _nextLook))
            return;
        if (_villager != null && Global.Data.GameScene?.Leader is { } leader && Global.GetTwoPointDistance(leader.Coordinate, _villager.Coordinate) > FarAway)
        {
            Close();
            return;
        }
        var quest = QuestBook.Of(_id);
        var state = quest == null ? 0 : quest.Row.ID * 2 + (quest.Task == null ? 0 : 1);
        if (state == _shown)
            return;
        _shown = state;
        Words.text = Global.GetLang(quest == null ? ConfigNPCs.GetNPCVOByID(_id)?.Talk ?? "" : quest.Task == null ? quest.Row.AcceptTalk : quest.Row.CompleteTalk);
        QuestName.text = quest == null ? "" : Global.GetLang(quest.Row.Title);
        Reward.text = quest == null ? "" : RewardOf(quest.Row);
        QuestBtn.Host.SetActive(quest != null);
        if (quest != null) QuestBtn.Text = Global.GetLang(quest.Task == null ? "接受" : "交付");
    }

    private static string RewardOf(TaskVO row)
    {
        var parts = new List<string>();
        if (row.Experienceaward > 0) parts.Add($"{Global.GetLang("经验")} {row.Experienceaward}");
        if (row.Moneyaward > 0) parts.Add($"{Global.GetLang("金币")} {row.Moneyaward}");
        foreach (var entry in row.Taskaward.Split('|', StringSplitOptions.RemoveEmptyEntries))
            if (entry.Split(',') is [var id, var count, ..] && ConfigGoods.GetGoodsXmlNodeByID(Global.SafeConvertToInt32(id)) is { } goods
                && (goods.ToOccupation < 0 || goods.ToOccupation == Global.Data.roleData!.Occupation))
                parts.Add(count == "1" ? Global.GetLang(goods.Title) : $"{Global.GetLang(goods.Title)} ×{count}");
        return string.Join("   ", parts);
    }

    private void Answer()
    {
        if (QuestBook.Of(_id) is { } quest)
            GameInstance.Game.Send(quest.Task == null ? TCPGameServerCmds.CMD_SPR_NEWTASK : TCPGameServerCmds.CMD_SPR_COMPTASK,
                $"{Global.Data.roleData!.RoleID}:{_id}:{quest.Row.ID}", inWorld: true);
    }
}
