namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    // In seconds; longer than any trail follows its target.
    private const float TrailDuration = 1000;

    /// <summary>Plays a ground trail from a position in cm to this character.</summary>
    public void PlayAttackFlyDecoration(int skillID, int startX, int startY, int speed, int maxFlyTime)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { FlyTraceDec: >= 1 } skill)
            return;
        var row = ConfigDecoration.GetDecorationVOByCode(skill.FlyTraceDec);
        if (row is { ResName.Length: > 0 })
        {
            var data = CreateRequest(row);
            (data.magicID, data.point, data.localRotation) = (skillID, new Point(startX, startY), Rotation);
            data.isLimited &= MonsterType != MonsterTypes.Boss;
            if (CurrTrans is { } own) data.localPosition = own.LocalPosition;
            Load(data, (_, trail) =>
            {
                if (trail == null)
                    return;
                trail.GetComponent<FxPlayController>()?.SetDuration(TrailDuration);
                trail.GetOrAddComponent<DecorationFollow>().StartMove(this, startX, startY, speed, maxFlyTime);
            });
        }
        PlayAttackSoundEffect(row);
    }
}
