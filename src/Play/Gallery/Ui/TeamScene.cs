namespace Dawnmere.Play.Gallery;

/// <summary>The team window and a request from another player. Arguments: "alone" for a hero without a team, "full" for a team of five with
/// another leader, "home" for only the unit frames on the home screen.</summary>
public sealed class TeamScene : GameWindowScene
{
    private const int OtherLeader = 7;

    /// <summary>In ms. The request is dated one hour ahead, so that it does not expire before a slow machine has drawn it.</summary>
    private const int OneHour = 3_600_000;

    public override string Name => "team";

    public override void TryOut()
    {
        var rows = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eTeamPart)!.GetObj()!.GetComponentsInChildren<UILabel>()
            .Count(static label => label.Host.Name == "Name" && label.text.Length > 0);
        if (rows < 4) throw new InvalidOperationException($"only {rows} people are in the team or could join it");
    }

    protected override void OpenWindows()
    {
        var data = Global.Data;
        var role = data.roleData!;
        role.LifeV = 338;
        role.MaxLifeV = 448;
        if (!Arguments.Contains("alone"))
        {
            List<TeamMemberData> members =
            [
                Member(role.RoleID, "Aldric", 0, 0, 8, 1, 338, 448),
                Member(OtherLeader, "Mira", 1, 1, 6, 2, 230, 270),
                Member(5, "Isolde of the Long Jetty", 1, 2, 12, 5, 41, 500)
            ];
            if (Arguments.Contains("full"))
                members.AddRange([Member(4, "小满", 0, 2, 9, 1, 410, 410), Member(6, "Bert", 0, 0, 10, 3, 0, 520, isOnline: false)]);
            var leader = Arguments.Contains("full") ? OtherLeader : role.RoleID;
            data.CurrentTeamData = new TeamData { TeamID = 1, LeaderRoleID = leader, TeamRoles = members };
        }
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        if (!Arguments.Contains("home")) UIManager.Instance.OpenUI(UIDefine.eTeamPart);
        // The server normally sends the other players on the map.
        HotfixManager.Instance.InitNetwork();
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_LISTROLES, new SVSocketConnectEventArgs
        {
            objectData = new List<RoleDataMini>
            {
                new() { RoleID = 8, RoleName = "Finn", Level = 10, Occupation = 2 },
                new() { RoleID = 9, RoleName = "Hal", Level = 11, TeamID = 3, TeamLeaderRoleID = 9 },
            },
        });
        Super.GData.TeamUIItemQueue.Add(new TeamUIItem
        {
            TeamCmd = (int)(Arguments.Contains("alone") ? TeamCmds.Invite : TeamCmds.Join),
            OtherRoleID = 9,
            OtherRoleName = "Hal",
            Level = 11,
            AddedTicks = Global.GetCorrectLocalTime() + OneHour
        });
    }

    private static TeamMemberData Member(int id, string name, int sex, int occupation, int level, int map, int life, int maxLife,
        bool isOnline = true) => new()
        {
            RoleID = id,
            RoleName = name,
            RoleSex = sex,
            Occupation = occupation,
            Level = level,
            MapCode = map,
            CurrentLifeV = life,
            MaxLifeV = maxLife,
            OnlineState = isOnline ? 1 : 0
        };
}
