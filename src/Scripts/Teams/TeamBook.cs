using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>Who goes with the hero, who wants to, and what the player can wish of others.</summary>
internal static class TeamBook
{
    /// <summary>As long as the server waits for an answer, in milliseconds.</summary>
    private const int TimeToAnswer = 30_000;

    public const int MostMembers = 5;

    /// <summary>Why somebody is not to be met in the place where he is.</summary>
    public const string AloneText = "{0}在自己的副本里战斗。";

    /// <summary>Of team mates, in names and on maps.</summary>
    public const string Colour = "5AAC46";

    public static TeamData? Team => Global.Data.CurrentTeamData;

    public static int Self => Global.Data.roleData?.RoleID ?? 0;

    public static bool IsLeader => Team?.LeaderRoleID == Self;

    private static List<TeamUIItem> Questions => Super.GData.TeamUIItemQueue;

    /// <summary>What waits longest for an answer.</summary>
    public static TeamUIItem? Question
    {
        get
        {
            Questions.RemoveAll(static question => Global.GetCorrectLocalTime() - question.AddedTicks >= TimeToAnswer);
            return Questions.Count > 0 ? Questions[0] : null;
        }
    }

    public static void Wish(TeamCmds wish, int about = 0) => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_TEAM, $"{Self}:{(int)wish}:{about}", inWorld: true);

    /// <summary>What the player can ask of another one: to come along, or to be taken along. Null when there is nothing to ask.</summary>
    public static TeamCmds? WishFor(RoleData other) => Team is not { TeamRoles: { } members } ? other.TeamID > 0 ? TeamCmds.Join : TeamCmds.Invite
        : IsLeader && other.TeamID == 0 && members.Count < MostMembers ? TeamCmds.Invite : null;

    /// <summary>A dungeon is open several times at once: who is in another one of the same name is not to be met there.</summary>
    public static bool IsApart(TeamMemberData member) => Team?.TeamRoles?.Find(static one => one.RoleID == Self) is { FuBenSeqID: not 0 } self && self.MapCode == member.MapCode && self.FuBenSeqID != member.FuBenSeqID;

    /// <summary>On the hero's way, not only on a map of the same name.</summary>
    public static bool IsHere(TeamMemberData member) => member.OnlineState > 0 && member.MapCode == Global.Data.roleData!.MapCode && !IsApart(member);

    public static string NameOf(TeamCmds wish) => Global.GetLang(wish == TeamCmds.Join ? "申请加入" : "邀请组队");

    public static void Answer(bool accepts)
    {
        if (Question is not { } question)
            return;
        Questions.Remove(question);
        Wish(accepts ? TeamCmds.Accept : TeamCmds.Refuse, question.OtherRoleID);
    }

    /// <summary>Somebody asks, was asked, or does not want to.</summary>
    public static void Hear(TeamUIItem news)
    {
        if ((TeamCmds)news.TeamCmd is TeamCmds.Asked or TeamCmds.Refuse)
        {
            var text = news.TeamCmd == (int)TeamCmds.Asked ? "你问了{0}。" : "{0}现在不想组队。";
            Super.HintMainText(string.Format(Global.GetLang(text), PlainText.ForLabel(news.OtherRoleName)));
            return;
        }
        if (Global.Data.SysSetting is { RefuseTeamRequest: true })
        {
            Wish(TeamCmds.Refuse, news.OtherRoleID);
            return;
        }
        news.AddedTicks = Global.GetCorrectLocalTime();
        Questions.Add(news);
        KyAudioManager.Instance.PlaySound("ui_open");
    }

    /// <summary>The team is another one now, or its members fare otherwise.</summary>
    public static void Take(TeamData news)
    {
        var (before, now) = (Team, news.TeamID > 0 ? news : null);
        var wasApart = Apart();
        Set(now);
        foreach (var member in Apart())
            if (!wasApart.Exists(known => known.RoleID == member.RoleID)) Say(AloneText, member);
        var role = Global.Data.roleData!;
        (role.TeamID, role.TeamLeaderRoleID) = (news.TeamID, news.LeaderRoleID);
        if (IsSame(before, now))
            return;
        // What was asked before is settled: one is in a team, or has none to join.
        Questions.RemoveAll(question => question.TeamCmd == (int)(now == null ? TeamCmds.Join : TeamCmds.Invite));
        Tell(before, now);
        ShowColours();
    }

    /// <summary>Names and signs over heads tell who belongs to the team.</summary>
    public static void ShowColours()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        scene.UpdateOthersTeamLabel();
        foreach (var id in Global.Data.OtherRoles.Keys) scene.RefreshNameColor(id, 0);
    }

    /// <summary>By the sign over his head, which is cheap to look at in every frame.</summary>
    public static bool IsMate(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Other && sprite.TeamIcon != FlagsTypes.TeamNone;

    /// <summary>Another role begins.</summary>
    public static void Clear()
    {
        Questions.Clear();
        Set(null);
    }

    /// <summary>Nobody fights other players, so names tell who goes together. The game asks for a colour in every frame, which is only worth it in a team.</summary>
    private static void Set(TeamData? team)
    {
        TunnelManager.Instance.Unlink(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        if (team != null) TunnelManager.Instance.Link(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        Global.Data.CurrentTeamData = team;
    }

    private static TunnelData? ColourOf(TunnelData? asked) =>
        asked?.GetData<GSprite>(2) is { SpriteType: GSpriteTypes.Other } sprite && sprite.InSameTeam(sprite.RoleID) ? TunnelData.Make(true, Colour) : null;

    private static List<TeamMemberData> Apart() => Team?.TeamRoles?.FindAll(static member => member.OnlineState > 0 && IsApart(member)) ?? [];

    private static bool IsSame(TeamData? one, TeamData? other) => one?.LeaderRoleID == other?.LeaderRoleID
        && (one?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState)).SequenceEqual((other?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState)));

    private static void Tell(TeamData? before, TeamData? now)
    {
        if (now == null)
        {
            Say("你不在队伍里了。");
            return;
        }
        var (old, members) = (before?.TeamRoles ?? [], now.TeamRoles ?? []);
        if (before == null) Say(now.LeaderRoleID == Self ? "你带着一支队伍。" : "你加入了{0}的队伍。", members.Find(member => member.RoleID == now.LeaderRoleID));
        else if (before.LeaderRoleID != now.LeaderRoleID) Say(now.LeaderRoleID == Self ? "现在由你带队。" : "现在由{0}带队。", members.Find(member => member.RoleID == now.LeaderRoleID));
        foreach (var member in members)
            if (before != null && !old.Exists(other => other.RoleID == member.RoleID)) Say("{0}加入了队伍。", member);
            else if (old.Find(other => other.RoleID == member.RoleID) is { } known && known.OnlineState != member.OnlineState) Say(member.OnlineState switch { 0 => "{0}断线了。", < 0 => "{0}退出了游戏。", _ => "{0}回来了。" }, member);
        foreach (var member in old)
            if (!members.Exists(other => other.RoleID == member.RoleID)) Say("{0}离开了队伍。", member);
    }

    private static void Say(string text, TeamMemberData? about = null)
    {
        Super.HintMainText(string.Format(Global.GetLang(text), PlainText.ForLabel(about?.RoleName)));
        ChatLog.Tell(() => string.Format(Global.GetLang(text), PlainText.ForMarkup(about?.RoleName)));
    }
}
