using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Quests;

/// <summary>Details of a quest: story, goal and rewards.</summary>
public sealed class QuestDetails : Behaviour
{
    public UILabel Title = null!, Chapter = null!, Story = null!, Goal = null!, Experience = null!, Coins = null!;
    public Repeater Goods = null!;

    internal void Show(Quest quest, string story, string goal)
    {
        var row = quest.Row;
        Title.text = Global.GetLang(row.Title);
        Story.text = Global.GetLang(story);
        Goal.text = goal;
        Chapter.text = ConfigTasks.GetTaskZhangJieVO(row.TaskZhangJieID) is { } chapter ? Global.GetLang(chapter.ZhangJieName) : "";
        Experience.text = $"{row.Experienceaward:N0}";
        Coins.text = $"{row.Moneyaward:N0}";
        var rewards = ParseRewards(row.Taskaward, Global.Data.roleData!.Occupation);
        var slots = Goods.Show<GoodsSlot>(rewards.Count);
        for (var i = 0; i < slots.Count; i++) slots[i].Show(rewards[i]);
    }

    /// <summary>Returns the rewards for a class. Each entry holds an item ID and its count.</summary>
    internal static List<GoodsData> ParseRewards(string text, int occupation) =>
        [.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(GoodsInfo.Parse)
            .Where(item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row
                && (row.ToOccupation < 0 || row.ToOccupation == occupation))];
}
