namespace Dawnmere.Game;

/// <summary>Nameplates of NPCs, portals and signposts. Portals and signposts show their destination.</summary>
public sealed class HUDTextManager
{
    private const int DishesLeftText = 2500239;
    private const int NameSize = 24;
    private const float PortalNameHeight = 2.5f;
    private const float TitleHeight = 0.6f;
    public const string OccupationColor = "F0CE8E";

    public static HUDTextManager Instance { get; } = new();

    /// <summary>Content of the nameplate of an NPC, portal or signpost.</summary>
    public sealed class HUDHeadInfo(HUDNpcInfo widgets)
    {
        /// <summary>Id of the NPC. Only set for NPCs.</summary>
        public int roleID;

        public HUDNpcInfo hudNpcInfo => widgets;

        public HUDLookAtCamera lookAtCamera => widgets.lookAtCamera!;

        public string? Name { get; private set; }

        public Transform? RoleAnchor { get => lookAtCamera.Anchor; set => lookAtCamera.Anchor = value; }

        public void SetName(string name, Color color, string chengHao, int fontSize)
        {
            Name = name;
            widgets.SetName(name, color, chengHao, fontSize);
        }

        public void SetBaseHeight(float height) => lookAtCamera.baseHeight = height;
    }

    public void ShowTeleportInfo(GTeleport portal)
    {
        if (portal.Trans is not { } transform || portal.Tip.Length == 0)
            return;
        var grade = DungeonGrades.Describe(portal.To);
        var text = Global.GetLang(portal.Tip);
        if (grade.Length > 0) text = $"{Colors.Bracket(OccupationColor, grade)}\n{text}";
        var content = Nameplates.Instance?.Get<HUDNpcInfo>(portal, transform, PortalNameHeight)?.Head;
        content?.SetName(text, Colors.GetWithColor(Colors.HUDTeleportName), "", NameSize);
    }

    public void ShowSignpost(Signpost signpost) =>
        Nameplates.Instance?.Get<HUDNpcInfo>(signpost, signpost.Transform, 0)?.Head.SetName(Global.GetLang(signpost.Text),
        Colors.GetWithColor(Colors.HUDTeleportName), "", NameSize);

    public void HideTeleportInfo(GTeleport portal) => Nameplates.Instance?.Release(portal);

    /// <summary>Updates the nameplate of an NPC: the name, above it the occupation, and above both the title. Some interactable objects are
    /// NPCs without a name and have only icons. Banquet tables show the number of dishes left.</summary>
    public void ShowNPCInfo(GSprite? sprite)
    {
        if (sprite == null || Nameplates.Instance?.GetOrCreate<HUDNpcInfo>(sprite) is not { Head: var content })
            return;
        content.roleID = sprite.RoleID;
        var row = ConfigNPCs.GetNPCVOByID(sprite.ExtensionID);
        if (row is { IsZhuoZiCaiJiNPC: true })
        {
            var dishes = CommonFacade.GetCaiCount?.Invoke(sprite.ExtensionID) ?? 0;
            content.SetName(StringUtil.substitute(LangVO.GetContent(DishesLeftText), dishes), Color.White, "", NameSize);
            return;
        }
        var name = row is { NameShow: not 1 } ? "" : sprite.DisplayName;
        if (row is { NameShow: 1, Function.Length: > 0 })
            name = $"{Colors.Bracket(OccupationColor, Global.GetLang(row.Function))}\n{name}";
        content.SetName(name, Colors.GetWithColor(Colors.HUDNPCName), GetTitleImage(sprite), NameSize);
        content.hudNpcInfo.SetEffect(HeadEffects.Title, sprite.NPCChengHaoEffect, TitleHeight);
    }

    public void DeleteSprite(GSprite sprite) => Nameplates.Instance?.Release(sprite);

    /// <summary>Shows or hides the names of all NPCs. Portals keep theirs.</summary>
    public void HideSpriteInfo(bool show)
    {
        foreach (var plate in Nameplates.Instance?.Shown ?? [])
            if (plate is HUDNpcInfo { Owner: GSprite }) plate.lookAtCamera!.IsHidden = !show;
    }

    public void RefreshHUDHeadInfo(int roleID, string text)
    {
        if (ObjectsManager.FindSprite(roleID) is { } sprite && Nameplates.Instance?.Find(sprite) is HUDNpcInfo { Head: var content })
            content.SetName(text, Color.White, GetTitleImage(sprite), NameSize);
    }

    /// <summary>Returns the title image of an NPC, or "" if he has a title effect instead.</summary>
    private static string GetTitleImage(GSprite sprite) => sprite.NPCChengHaoEffect < 1 ? sprite.NPCChengHao : "";
}
