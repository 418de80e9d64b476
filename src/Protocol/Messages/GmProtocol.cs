namespace Dawnmere.Protocol;

/// <summary>How the realm answers those who look after it: in a line of chat whose parts are parted by '#'.</summary>
public static class GmProtocol
{
    /// <summary>Asks for the list of orders.</summary>
    public const string ListRequest = "-orders";

    /// <summary>"mark#moveto MAP X Y#summon MONSTER COUNT": each order with what it needs.</summary>
    public const string ListMark = "orders";

    /// <summary>"mark#COUNT#-summon 5 none": what does not fit, and the order. Nothing stands there when it is done, and <see cref="Unknown"/> when there
    /// is no such order.</summary>
    public const string AnswerMark = "order";

    public const string Unknown = "?";
}
