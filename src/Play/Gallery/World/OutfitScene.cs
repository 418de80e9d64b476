namespace Dawnmere.Play.Gallery;

/// <summary>Characters with different equipment, wings, companions and mounts. <c>--gallery "outfits run"</c> lets them run on the
/// spot.</summary>
public sealed class OutfitScene : TerrainScene
{
    private const float Gap = 2.6f;

    /// <summary>The mount is 0 for none.</summary>
    private static readonly (int Occupation, int Sex, int[] Goods, int Mount)[] Roles =
    [
        (0, 0, [3003, 2041, 3071, 3013], 0),
        (1, 1, [3003, 2042, 6102, 6202, 3015, 3023], 0),
        (2, 1, [3002, 2043, 3011], 6003),
        (0, 0, [3002, 2021, 6101, 6201, 3014, 3024, 3034], 0),
        (2, 0, [3002, 2043, 6201, 3012, 3022, 3032], 0),
        (1, 1, [3003, 2042, 6101], 6002),
        (0, 0, [3003, 2051, 3015], 6001),
        (2, 1, [3001, 3011, 3021, 3031], 0),
    ];

    private readonly List<GSprite> _shown = [];

    public override string Name => "outfits";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var sprite in _shown) sprite.OnFrameRender();
    }

    protected override void BuildContent()
    {
        FrameArea(4 * Gap + 1, 7);
        for (var i = 0; i < Roles.Length; i++)
        {
            var (occupation, sex, goods, mount) = Roles[i];
            var id = 100 + i;
            Global.Data.OtherRoles[id] = new RoleData
            {
                RoleID = id,
                RoleSex = sex,
                Occupation = occupation,
                HorseDbID = mount,
                GoodsDataList = [.. goods.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)!)],
            };
            var sprite = new GSprite
            {
                Name = $"Role_{id}",
                SpriteType = GSpriteTypes.Other,
                RoleID = id,
                RoleSex = sex,
                Occupation = occupation,
                VLife = 1,
                VLifeMax = 1,
                Coordinate = new Point((int)((Center.X + (i % 4 - 1.5f) * Gap) * 100), (int)((Center.Z + (i < 4 ? -1.8f : 2.2f)) * 100)),
                Rotation = Angles.FromEuler(0, 150 + i % 4 * 20, 0),
            };
            _shown.Add(sprite);
            sprite.Start();
            if (Arguments.Contains("run")) sprite.Action = GActions.Run;
        }
    }
}
