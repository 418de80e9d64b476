using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>Dialog with an NPC: his greeting, quests and services.</summary>
public sealed class NPCDialogPart : NpcWindow
{
    public NpcHeader Header = null!;
    public UILabel Greeting = null!;
    public Repeater Options = null!;

    internal override bool LeadsBackToDialog => false;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.TaskBoxMiniRefresh, _ => ShowNpc());
    }

    protected override void ShowNpc()
    {
        Header.Show(Npc);
        Greeting.text = Global.GetLang(Npc.IdleTalk);
        var options = FindOptions(Npc);
        var rows = Options.Show<DialogOption>(options.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var option = options[i];
            rows[i].Show(option.Sign, option.Text, () => UIManager.Instance.OpenUI(option.Window, Npc.ID, option.Quest),
                RedDots.DotOf(option.Window));
        }
        // Without options Enter closes the dialog.
        EnterButton = rows.Count == 0 ? CloseBtn : rows[0].Button;
    }

    /// <summary>Returns the options of an NPC, quests first.</summary>
    internal static List<(string Sign, string Text, UIDefine Window, int Quest)> FindOptions(NPCInfoVO npc)
    {
        var options = QuestLog.QuestsAt(npc.ID).ConvertAll(static quest =>
            (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), UIDefine.eNPCDoingTaskPart, quest.Row.ID));
        if (Global.SafeConvertToInt32(npc.SaleID) > 0) options.Add(("sys_shop", Global.GetLang("看看你的货物"), UIDefine.eNPCSalePart, 0));
        var window = (UIDefine)(npc.FunIDList?.FirstOrDefault() ?? 0);
        if (window == UIDefine.ePortableBag) options.Add(("sys_bag", Global.GetLang("打开我的仓库"), window, 0));
        if (window == UIDefine.eHeChengPart) options.Add(("sys_add", Global.GetLang("给我做点东西"), window, 0));
        if (window == UIDefine.eSkillPart) options.Add(("sys_skills", Global.GetLang("教我战斗"), window, 0));
        return options;
    }
}
