using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A type of monster.</summary>
[Table("Monsters", "Monster")]
public sealed class MonsterVO
{
    /// <summary>Decoder for the packaged table.</summary>
    public static readonly BitMaskReader<MonsterVO> Reader = new(10, nameof(ID));

    [Column] public int ID;
    [Bit(0)] public int PicCode = -1;
    [Bit(1)] public string ResName = ""; // model
    [Bit(2)] public string YouShou = ""; // right-hand weapon
    [Bit(3)] public string ZuoShou = ""; // left-hand weapon
    [Bit(4), Range(0.01, 100)] public float Scale = 1;
    [Bit(5)] public int ShaderID; // material set
    [Bit(6)] public string GuaJieDian = "";
    [Bit(7)] public string GuaJieTeXiao = "";
    [Bit(8)] public int Sex;
    [Bit(9)] public string Function = "";
    [Bit(10)] public string SName = ""; // name
    [Bit(11), ForeignKey("Settings")] public int MapCode; // map it lives on
    [Bit(12)] public string Talk = "";
    [Bit(13)] public int ZhuanSheng;
    [Bit(14), Range(1)] public int Level;
    [Bit(15), Range(0)] public int MinAttackPercent;
    [Bit(16), Range(0)] public int MaxAttackPercent;
    [Bit(17), Range(0)] public int DefensePercent;
    [Bit(18), Range(0)] public int MDefensePercent;
    [Bit(19), Range(1)] public int MaxLife;
    [Bit(20)] public int MaxMagic;
    [Bit(21), Range(0)] public int Experience;
    [Bit(22), Range(0)] public int SeedRange;
    [Bit(23)] public int MonsterType = 101; // 101 common, 301 elite, 401 boss, 1101 gathering node
    [Bit(24)] public int[] XueTiaoType = [1, -1]; // style of the life bar
    [Bit(25)] public int Display = 1;
    [Bit(26)] public int Belong = 1; // which players get credit for the kill
    [Bit(39), ForeignKey("Magics")] public int[]? SkillIDs;
    [Bit(40), ForeignKey("Magics")] public int[]? AttackIDs;
    [Bit(27)] public int Camp = 2; // its side in fights, together with Select
    [Bit(28)] public string PlaySound = "";
    public string AttackSound = "";
    public string HitSound = "";
    [Bit(30), ForeignKey("Sound")] public string[]? HitSounds;
    public string DieSound = "";
    [Bit(31), ForeignKey("Sound")] public string[]? DieSounds;
    public int ComeAnimation;
    public int DieAnimation;
    [Bit(37)] public float DeathPlayTime; // seconds the body stays
    [Bit(32)] public Vector3 CollideCenter; // click box
    [Bit(33)] public Vector3 CollideSize;
    [Bit(34)] public int Select = 1;
    [Bit(35)] public float BirthAnim;
    [Bit(36), ForeignKey("Decorations")] public int BirthEffects = -1; // visual effect
    [Bit(38), ForeignKey("Decorations")] public int BossDeco = -1; // visual effect
    [Bit(29), ForeignKey("Sound")] public string[]? AttackSounds;
    [Bit(41)] public int XueMaiZhi;
    [Bit(42)] public int ReCommendAttack;
    [Bit(43)] public string RecommendText = "";
    [Bit(44)] public float Height;
    [Bit(45)] public string Fashion = "";
    [Bit(46)] public float DeathActionTime;
    [Bit(49)] public string CaiJiTu = "";
    [Bit(50)] public string CaiJiName = "";
    [Bit(51)] public int CaiJiDongZuo = 42;
    [Bit(47)] public int WakeUp; // monster ID while awake
    [Bit(48)] public int Sleep; // monster ID while asleep
    [Bit(52)] public int ConstDir; // fixed facing 0 to 7; negative: free
    [Bit(53)] public string NameColor = "";
    [Bit(54), ForeignKey("Goods", IsFirstOfEntry = true), Tuple("goods,count,chance", IsList = true)] public string FallAward = "";
    [Bit(55)] public string DigAward = "";
    [Bit(56), ForeignKey("Decorations")] public string DieTeXiao = "";
    [Bit(57)] public int BigPicCode = -1;
    [Bit(58)] public int MinBelongDamage;
    [Bit(59)] public int MonsterGuiShu;
    [Bit(60)] public string ShowLevel = "";
    [Bit(61)] public int TJGuaJi; // auto-fight group
    [Bit(62)] public string teXiaoPianYi = "";
    [Bit(63)] public int Moonforce;
    [Bit(64)] public int ReplyTime;
    [Bit(65)] public int KillType;
    [Bit(66)] public string XueMaiLevel = "";
    [Bit(67)] public int WuXing; // element
    [Bit(68)] public int BloodPercent; // percentage of life below which it transforms
    [Bit(70)] public string ShuaXinLanName = "";
    [Bit(71)] public int YaZhiLevel;
    [Bit(72)] public int CJGuiShu;
    [Bit(69)] public string HotExtended = "";

    /// <summary>Whether the monster has its own click box.</summary>
    public bool IsCollide => CollideSize != Vector3.Zero;

    /// <summary>Reads one record and moves the position behind it.</summary>
    public void Deserialize(byte[] bytes, ref int pos) => Reader.Read(this, bytes, ref pos);
}
