namespace Dawnmere.Play.Gallery;

/// <summary>Heroes on boars, standing and running.</summary>
public sealed class RiderScene : TerrainScene
{
    public override string Name => "riders";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        FrameArea(11, 5);
        for (var i = 0; i < 4; i++)
        {
            var isRunning = i % 2 == 1;
            var isMan = i < 2;
            var mount = PlaceModel("creatures/boar_saddle", isRunning ? "Run" : "Stand", (i - 1.5f) * 2.7f, 0, 150 - i * 20);
            var rider = PlaceModel(isMan ? "characters/man_plate" : "characters/woman_robe",
                (isMan ? "M_T_Ride" : "W_T_Ride") + (isRunning ? "Run" : "Stand"), 0, 0, 0);
            AttachWeapon(rider, isMan ? "sword@youshou" : "staff@youshou");
            // Rider and mount play their clips in sync.
            rider.GetComponent<ClipPlayer>()!.Current!.Time = mount.GetComponent<ClipPlayer>()!.Current!.Time;
            rider.Transform.SetParent(mount.Transform.Find("zuoqi"), keepWorld: false);
            rider.Transform.LocalPosition = default;
            rider.Transform.LocalEulerAngles = default;
        }
    }
}
