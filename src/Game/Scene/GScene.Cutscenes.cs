namespace ZaVidaRideva.GameEngine.Scene;

// Somebody enters with a film, or with an effect of its own.
public partial class GScene
{
    private const int ShowUp = 6666;

    /// <summary>Plays the film of a great monster; the player may skip it.</summary>
    /// <param name="Back">Called when it is over.</param>
    public void PlayCG(int id, int effectX, int effectY, Action? Back)
    {
        if (id < 1)
            return;
        OBDebug.Log("播放怪物出场动画 = " + id);
        if (Global.LoadCGDecoration(id, new Point(effectX, effectY)) is not { } film)
        {
            Back?.Invoke();
            return;
        }
        film.DecorationDestroyNotify = (_, _) =>
        {
            UIManager.Instance.Suppression.Release(film);
            PlayZone.ClosSkipWindow_Proxy();
            Back?.Invoke();
        };
        PlayZone.ShowSkipWindow_Proxy(film);
        UIManager.Instance.Suppression.Suppress(film, SuppressedParts.Film, UIDefine.SkipPart);
    }

    /// <summary>Plays where a villager appears.</summary>
    public void LoadNPCShowUpEffect(int posX, int posY) => Global.GetDecoration(ShowUp, new Point(posX, posY));
}
