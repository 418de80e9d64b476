namespace ZaVidaRideva.GameEngine.Scene;

// Cutscenes and effects with which bosses and NPCs appear.
public partial class GScene
{
    private const int NpcAppearanceEffect = 6666;

    /// <summary>Plays the cutscene of a boss. The player may skip it.</summary>
    /// <param name="Back">Called at the end of the cutscene.</param>
    public void PlayCG(int id, int effectX, int effectY, Action? Back)
    {
        if (id < 1)
            return;
        OBDebug.Log("播放怪物出场动画 = " + id);
        if (Global.LoadCGDecoration(id, new Point(effectX, effectY)) is not { } cutscene)
        {
            Back?.Invoke();
            return;
        }
        cutscene.DecorationDestroyNotify = (_, _) =>
        {
            UIManager.Instance.Suppression.Release(cutscene);
            PlayZone.ClosSkipWindow_Proxy();
            Back?.Invoke();
        };
        PlayZone.ShowSkipWindow_Proxy(cutscene);
        UIManager.Instance.Suppression.Suppress(cutscene, SuppressedParts.Cutscene, UIDefine.SkipPart);
    }

    /// <summary>Plays the effect with which an NPC appears.</summary>
    public void LoadNPCShowUpEffect(int posX, int posY) => Global.GetDecoration(NpcAppearanceEffect, new Point(posX, posY));
}
