using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Where the leader's skill lands shows at once, without waiting for the server.
public partial class GScene
{
    /// <summary>When the blows of the last skill land, in seconds of the game.</summary>
    private static readonly List<float> HitTime = [];

    /// <summary>The last skill, and where it is aimed.</summary>
    private MagicInfoVO? MagicInfo;
    private Vector2 Target;

    /// <summary>Lands what is due. Skills with a target of their own wait for the server.</summary>
    private void DoHit()
    {
        for (var i = HitTime.Count - 1; i >= 0; i--)
        {
            if (HitTime[i] > GameTime.Time || MagicInfo is { TargetType: 1 or 2 })
                continue;
            HitTime.RemoveAt(i);
            if (MagicInfo != null && Leader is { } leader) HitEnemyBySkill(MagicInfo.TargetPos == 1 ? new Vector2(leader.cx, leader.cy) : Target);
        }
    }

    /// <summary>Shows a blow on everybody whom the skill reaches from a point.</summary>
    [Pending]
    private void HitEnemyBySkill(Vector2 Src)
    {
    }
}
