namespace Dawnmere.Game;

/// <summary>The names over gates: where they lead.</summary>
public sealed class HUDTextManager
{
    private const float Height = 2.5f;

    private static readonly Color GateColor = UITools.ParseColor("A9E7F5");

    public static HUDTextManager Instance { get; } = new();

    public void ShowTeleportInfo(GTeleport gate)
    {
        if (gate.Trans is { } place && gate.Tip.Length > 0)
            HeadPlates.Instance?.Get(gate, place, Height)?.SetName(Global.GetLang(gate.Tip), GateColor);
    }

    public void HideTeleportInfo(GTeleport gate) => HeadPlates.Instance?.Release(gate);
}
