namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Plays the cutscene of a boss. <paramref name="isSend"/> and <paramref name="type"/> are ignored.</summary>
    public void PlayCG(int id, int effectX, int effectY, bool isSend, GDecorationTypes type, Action? Back) =>
        PlayCG(id, effectX, effectY, Back);
}
