namespace Dawnmere.Game;

/// <summary>The base of the program's components: frame tasks whose failures are kept, and a queue of tasks that wait for each other.</summary>
[Pending]
public class VoZadaRezavidiv : Behaviour;
