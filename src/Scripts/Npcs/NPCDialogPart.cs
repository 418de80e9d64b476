using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>What a villager says, and everything that he can do for the hero.</summary>
public sealed class NPCDialogPart : NpcWindow
{
    public NpcHeader Header = null!;
    public UILabel Greeting = null!;
    public Repeater Options = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.TaskBoxMiniRefresh, _ => ShowNpc());
    }

    protected override void ShowNpc()
    {
        Header.Show(Npc);
        Greeting.text = Global.GetLang(Npc.IdleTalk);
        var offers = FindOptions(Npc);
        var lines = Options.Show<DialogOption>(offers.Count);
        for (var i = 0; i < lines.Count; i++)
        {
            var offer = offers[i];
            lines[i].Show(offer.Sign, offer.Text, () => UIManager.Instance.OpenUI(offer.Window, Npc.ID, offer.Quest), RedDots.DotOf(offer.Window));
        }
        // Who has nothing to offer has said it all.
        EnterButton = lines.Count == 0 ? CloseBtn : lines[0].Button;
    }

    /// <summary>Quests come first.</summary>
    internal static List<(string Sign, string Text, UIDefine Window, int Quest)> FindOptions(NPCInfoVO villager)
    {
        var offers = QuestLog.QuestsAt(villager.ID).ConvertAll(static quest =>
            (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), UIDefine.eNPCDoingTaskPart, quest.Row.ID));
        if (Global.SafeConvertToInt32(villager.SaleID) > 0) offers.Add(("sys_shop", Global.GetLang("看看你的货物"), UIDefine.eNPCSalePart, 0));
        var window = (UIDefine)(villager.FunIDList?.FirstOrDefault() ?? 0);
        if (window == UIDefine.ePortableBag) offers.Add(("sys_bag", Global.GetLang("打开我的仓库"), window, 0));
        if (window == UIDefine.eHeChengPart) offers.Add(("sys_add", Global.GetLang("给我做点东西"), window, 0));
        if (window == UIDefine.eSkillPart) offers.Add(("sys_skills", Global.GetLang("教我战斗"), window, 0));
        return offers;
    }
}
