using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Talks;

namespace Dawnmere.Scripts.News;

/// <summary>Celebrates a new level for a moment, and tells what it brings.</summary>
public sealed class LevelPart : DefaultPanel
{
    private const double Stay = 3.5;
    private const float BesideWindow = 232;

    public UILabel Level = null!, Words = null!;
    public UIWidget All = null!;

    private double _since;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        var role = Global.Data.roleData!;
        _since = GameTime.RealTime;
        Level.text = string.Format(Global.GetLang("{0}级"), role.Level);
        var news = SkillBook.Types().Where(type => SkillBook.Next(type)?.NeedRoleLevel == role.Level)
            .Select(static type => string.Format(Global.GetLang(SkillBook.Known(type) == null ? "现在可以学习{0}。" : "现在可以提升{0}。"), Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(SkillBook.Next(type)!.SkillID)?.Name ?? ""))).ToList();
        if (QuestBook.Shown().FirstOrDefault(quest => quest.Task == null && quest.Row.MinLevel == role.Level) is { } next)
            news.Add(string.Format(Global.GetLang("{0}有新的任务给你。"), Global.GetLang(ConfigNPCs.GetNPCNameByID(next.Villager))));
        Words.text = string.Join('\n', news);
        Global.PlayOpenAnim(All.Host);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // It makes room for a window, and waits behind two, or while a villager's face or a banner stands there.
        if (WorkWindows.Taken == WorkWindows.Side.Both || Talk.IsOpen || BattleBroadCast.instance != null) _since = GameTime.RealTime;
        Transform.LocalPosition = Transform.LocalPosition with { X = WorkWindows.Taken switch { WorkWindows.Side.Left => BesideWindow, WorkWindows.Side.Right => -BesideWindow, _ => 0 } };
        var time = GameTime.RealTime - _since;
        var left = Stay - time;
        All.alpha = (float)Math.Clamp(Math.Min(time * 5, left * 2), 0, 1);
        if (left <= 0) Close();
    }
}
