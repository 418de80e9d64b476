using ProtoBuf;

namespace Server.Data;

/// <summary>How much wine the player has brewed and drunk.</summary>
[ProtoContract]
public class BrewDataMini
{
    [ProtoMember(1)] public int AlcoholValue;
    [ProtoMember(2)] public int DrinkValue;
    [ProtoMember(3)] public int TodayAddAlcVal;
}

/// <summary>Result of brewing wine.</summary>
[ProtoContract]
public class Protocol_make_wine
{
    [ProtoMember(1)] public int result;
}

/// <summary>Result of sobering up.</summary>
[ProtoContract]
public class Protocol_clean_drinkValue
{
    [ProtoMember(1)] public int result;
}
