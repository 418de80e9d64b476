namespace ZaVidaRideva.GameEngine.Scene;

// What beings ask of the map.
public partial class GScene
{
    /// <summary>How long the leader has been struck without doing anything; after a while he fights by himself.</summary>
    [Pending] public long SetAutoGuaJiTimes { get; set; }

    /// <summary>Shows a statue, a stall, a grave or whatever else stands in for somebody.</summary>
    [Pending]
    public void LoadFakeRole(FakeRoleData role, bool addToScene)
    {
    }
}
