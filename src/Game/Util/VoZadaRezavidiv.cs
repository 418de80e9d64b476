namespace Dawnmere.Game;

public abstract partial class VoZadaRezavidiv : Behaviour;
