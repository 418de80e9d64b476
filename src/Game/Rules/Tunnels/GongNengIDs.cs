namespace Dawnmere.Game;

/// <summary>Features that are unlocked one after another. Only those that the client itself checks.</summary>
public static class GongNengIDs
{
    public const int None = -1;
    public const int ChengZhuMoBai = 136; // worshipping the city lord, at two places
    public const int ChengZhuMoBai2 = 173;
    public const int KFWuDouDaHui = 3500; // arena, angel temple and treasure raid between servers, then in the war zone
    public const int KFTongTianJiaoZhu = 3501;
    public const int KFDuoBaoQiBing = 3503;
    public const int ZWTongTianJiaoZhu = 3504;
    public const int ZWWuDouDaHui = 3505;
    public const int ZWDuoBaoQiBing = 3507;
    public const int ZuoQi = 5556; // mounts
    public const int ViceOccFirstEquipSuit = 10301; // equipment for the learnt occupations
    public const int ViceOccSecondEquipSuit = 10302;
}
