namespace Dawnmere.Game;

/// <summary>The names over villagers, and over gates and signposts: where they lead.</summary>
public sealed class HUDTextManager
{
    private const int DishesLeftText = 2500239;
    private const int NameSize = 24;
    private const float PortalNameHeight = 2.5f;
    private const float TitleHeight = 0.6f;
    public const string OccupationColor = "F0CE8E";

    public static HUDTextManager Instance { get; } = new();

    /// <summary>What one villager or gate shows.</summary>
    public sealed class HUDHeadInfo(HUDNpcInfo widgets)
    {
        /// <summary>Of the villager; 0 for a gate.</summary>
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

    public void ShowTeleportInfo(GTeleport gate)
    {
        var grade = DungeonGrades.Describe(gate.To);
        if (gate.Trans is { } place && gate.Tip.Length > 0)
            Nameplates.Instance?.Get<HUDNpcInfo>(gate, place, PortalNameHeight)?.Head.SetName(grade.Length > 0
                ? $"{Colors.Bracket(OccupationColor, grade)}\n{Global.GetLang(gate.Tip)}"
                : Global.GetLang(gate.Tip), Colors.GetWithColor(Colors.HUDTeleportName), "", NameSize);
    }

    public void ShowSignpost(Signpost post) =>
        Nameplates.Instance?.Get<HUDNpcInfo>(post, post.Transform, 0)?.Head.SetName(Global.GetLang(post.Text),
        Colors.GetWithColor(Colors.HUDTeleportName), "", NameSize);

    public void HideTeleportInfo(GTeleport gate) => Nameplates.Instance?.Release(gate);

    /// <summary>A villager's trade stands above his name, his title above both. Some things that stand about like villagers have no name, only signs.
    /// Tables tell how many dishes are left.</summary>
    public void ShowNPCInfo(GSprite? sprite)
    {
        if (sprite == null || Nameplates.Instance?.GetOrCreate<HUDNpcInfo>(sprite) is not { Head: var head })
            return;
        head.roleID = sprite.RoleID;
        var row = ConfigNPCs.GetNPCVOByID(sprite.ExtensionID);
        if (row is { IsZhuoZiCaiJiNPC: true })
        {
            head.SetName(StringUtil.substitute(LangVO.GetContent(DishesLeftText), CommonFacade.GetCaiCount?.Invoke(sprite.ExtensionID) ?? 0),
                Color.White, "", NameSize);
            return;
        }
        var name = row is { NameShow: not 1 } ? "" : sprite.DisplayName;
        head.SetName(row is { NameShow: 1, Function.Length: > 0 } ? $"{Colors.Bracket(OccupationColor, Global.GetLang(row.Function))}\n{name}"
            : name, Colors.GetWithColor(Colors.HUDNPCName),
            sprite.NPCChengHaoEffect < 1 ? sprite.NPCChengHao : "", NameSize);
        head.hudNpcInfo.SetEffect(HeadEffects.Title, sprite.NPCChengHaoEffect, TitleHeight);
    }

    public void DeleteSprite(GSprite sprite) => Nameplates.Instance?.Release(sprite);

    /// <summary>Shows or hides the names of all villagers; gates keep theirs.</summary>
    public void HideSpriteInfo(bool show)
    {
        foreach (var plate in Nameplates.Instance?.Shown ?? [])
            if (plate is HUDNpcInfo { Owner: GSprite }) plate.lookAtCamera!.IsHidden = !show;
    }

    public void RefreshHUDHeadInfo(int roleID, string text)
    {
        if (ObjectsManager.FindSprite(roleID) is { } sprite && Nameplates.Instance?.Find(sprite) is HUDNpcInfo { Head: var head })
            head.SetName(text, Color.White, "", NameSize);
    }
}
