namespace Dawnmere.Protocol;

/// <summary>Format of the server's answers to GM commands: chat messages whose parts are separated by '#'.</summary>
public static class GmProtocol
{
    /// <summary>Requests the list of commands.</summary>
    public const string ListRequest = "-orders";

    /// <summary>First part of the command list: "orders#moveto MAP X Y#summon MONSTER COUNT".</summary>
    public const string ListMark = "orders";

    /// <summary>First part of a result: "order#COUNT#-summon 5 none". The second part is the invalid parameter, <see cref="Unknown"/> for
    /// an unknown command, <see cref="BagFull"/>, or empty on success.</summary>
    public const string AnswerMark = "order";

    public const string Unknown = "?";

    /// <summary>The bag of the hero has no free slot.</summary>
    public const string BagFull = "BAG";
}
