namespace Dawnmere.Game;

/// <summary>Base class that scripts expect of some components.</summary>
public abstract partial class VoZadaRezavidiv : Behaviour;
