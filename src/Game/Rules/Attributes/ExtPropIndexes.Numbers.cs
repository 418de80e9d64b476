namespace ZaVidaRideva.GameEngine.Logic;

// Attribute indexes. The server and the tables use the same numbers, so they must not change.
public static partial class ExtPropIndexes
{
    public const int Strong = 0;
    public const int AttackSpeed = 1;
    public const int MoveSpeed = 2;
    public const int MinDefense = 3;
    public const int MaxDefense = 4;
    public const int MinMDefense = 5;
    public const int MaxMDefense = 6;
    public const int MinAttack = 7;
    public const int MaxAttack = 8;
    public const int MinMAttack = 9;
    public const int MaxMAttack = 10;
    public const int IncreasePhyAttack = 11;
    public const int IncreaseMagAttack = 12;
    public const int MaxLifeV = 13;
    public const int MaxLifePercent = 14;
    public const int MaxMagicV = 15;
    public const int MaxMagicPercent = 16;
    public const int Lucky = 17;
    public const int HitV = 18;
    public const int Dodge = 19;
    public const int LifeRecoverPercent = 20;
    public const int MagicRecoverPercent = 21;
    public const int LifeRecover = 22;
    public const int MagicRecover = 23;
    public const int SubAttackInjurePercent = 24;
    public const int SubAttackInjure = 25;
    public const int AddAttackInjurePercent = 26;
    public const int AddAttackInjure = 27;
    public const int IgnoreDefensePercent = 28;
    public const int DamageThornPercent = 29;
    public const int DamageThorn = 30;
    public const int PhySkillIncreasePercent = 31;
    public const int PhySkillIncrease = 32;
    public const int MagicSkillIncreasePercent = 33;
    public const int MagicSkillIncrease = 34;
    public const int FatalAttack = 35;
    public const int DoubleAttack = 36;
    public const int DecreaseInjurePercent = 37;
    public const int DecreaseInjureValue = 38;
    public const int CounteractInjurePercent = 39;
    public const int CounteractInjureValue = 40;
    public const int IgnoreDefenseRate = 41;
    public const int IncreasePhyDefense = 42;
    public const int IncreaseMagDefense = 43;
    public const int LifeSteal = 44;
    public const int AddAttack = 45;
    public const int AddDefense = 46;
    public const int MinDAttack = 47;
    public const int MaxDAttack = 48;
    public const int IncreaseTaoAttack = 49;
    public const int HitPercent = 50;
    public const int DodgePercent = 51;
    public const int StateDingShen = 52;
    public const int StateMoveSpeed = 53;
    public const int StateJiTui = 54;
    public const int StateHunMi = 55;
    public const int DeLucky = 56;
    public const int DeFatalAttack = 57;
    public const int DeDoubleAttack = 58;
    public const int GenieAttack = 59;
    public const int FrozenPercent = 60;
    public const int PalsyPercent = 61;
    public const int SpeedDownPercent = 62;
    public const int RecoverLifeV = 63;
    public const int RecoverMagicV = 64;
    public const int AddAttackPercent = 65;
    public const int AddDefensePercent = 66;
    public const int Fatalhurt = 67;
    public const int Medicine = 68;
    public const int SavagePercent = 69;
    public const int ColdPercent = 70;
    public const int RuthlessPercent = 71;
    public const int DeSavagePercent = 72;
    public const int DeColdPercent = 73;
    public const int DeRuthlessPercent = 74;
    public const int FangHuZhi = 75;
    public const int FangHuHuifu = 76;
    public const int DeFrozenPercent = 77;
    public const int DePalsyPercent = 78;
    public const int DeSpeedDownPercent = 79;
    public const int FatalAttackInjure = 80;
    public const int MoneyPercent = 81;
    public const int BlockPercent = 82;
    public const int BlockInjurePercent = 83;
    public const int ThroughPercent = 84;
    public const int ExpInjurePercent = 85;
    public const int ZuoQiInjurePercent = 86;
    public const int AllAttribute = 87;
    public const int ShenQiInjurePercent = 88;
    public const int DunPaiInjurePercent = 89;
    public const int GuardAttitudePercent = 90;
    public const int FireAttackV = 91;
    public const int WaterAttackV = 92;
    public const int EarthAttackV = 93;
    public const int AirAttackV = 94;
    public const int FireDecreaseP = 95;
    public const int WaterDecreaseP = 96;
    public const int EarthDecreaseP = 97;
    public const int AirDecreaseP = 98;
    public const int FirePeneP = 99;
    public const int WaterPeneP = 100;
    public const int EarthPeneP = 101;
    public const int AirPeneP = 102;
    public const int FireIncreaseP = 103;
    public const int WaterIncreaseP = 104;
    public const int EarthIncreaseP = 105;
    public const int AirIncreaseP = 106;
    public const int PVPJiaCheng = 107;
    public const int PVPJianMian = 108;
    public const int YuanSuBaoJi = 109;
    public const int AttZSIncreaseP = 110;
    public const int AttFSIncreaseP = 111;
    public const int AttGSIncreaseP = 112;
    public const int AttLMIncreaseP = 113;
    public const int DefZSDecreaseP = 114;
    public const int DefFSDecreaseP = 115;
    public const int DefGSDecreaseP = 116;
    public const int DefLMDecreaseP = 117;
    public const int AutoRecoverLifeV = 118;
    public const int AutoRecoverFangHuV = 119;
    public const int FatalV = 120;
    public const int ToughV = 121;
    public const int EMetalAttackV = 122;
    public const int EWoodAttackV = 123;
    public const int EWaterAttackV = 124;
    public const int EFireAttackV = 125;
    public const int EEarthAttackV = 126;
    public const int EMetalDefenceV = 127;
    public const int EWoodDefenceV = 128;
    public const int EWaterDefenceV = 129;
    public const int EFireDefenceV = 130;
    public const int EEarthDefenceV = 131;
    public const int EMetalIncreaseP = 132;
    public const int EWoodIncreaseP = 133;
    public const int EWaterIncreaseP = 134;
    public const int EFireIncreaseP = 135;
    public const int EEarthIncreaseP = 136;
    public const int DeadlyPercent = 137;
    public const int DeDeadlyPercent = 138;
    public const int DeadlyIncreaseP = 139;
    public const int JointIncreaseP = 140;
    public const int JointDecreaseP = 141;
    public const int BosslAttackIncreaseP = 142;
    public const int BosslAttackDecreaseP = 143;
    public const int DeadDropDecreaseP = 144;
    public const int CallAttackIncreaseP = 145;
    public const int HeTiJiaCheng = 146;
    public const int DoubleDrop = 147;
    public const int FixedBossDemage = 148;
    public const int SlicingAttackV = 149;
    public const int SlicingAttackP = 150;
    public const int BossMoonforceBreak = 151;
    public const int FElemAttackRateP = 152;
    public const int FElemDefenceRateP = 153;

    /// <summary>Length of arrays with one value per attribute. Some indexes are unused.</summary>
    public const int Max = 201;

    public const int StarMax = 204;

    /// <summary>Keys of the first attributes in texts.</summary>
    public static readonly string[] ExtPropIndexNames =
    [
        "strong", "accackspeed", "speed", "defense", "maxdefense", "mdefense", "maxmdefense", "attack", "maxattack",
        "mattack", "maxmattack", "increasephyattack", "increasemagattack", "maxlifev", "maxlifepercent", "maxmagicv",
        "maxmagicpercent", "lucky", "hitv", "dodge", "liferecoverpercent", "magicrecoverpercent", "liferecover",
        "magicrecover", "subattackinjurepercent", "subattackinjure", "addattackinjurepercent", "addattackinjure",
        "ignoredefensepercent", "damagethornpercent", "damagethorn", "physkillincreasepercent", "physkillincrease",
        "magicskillincreasepercent", "magicskillincrease", "fatalattack", "doubleattack", "decreaseinjurepercent",
        "decreaseinjurevalue", "counteractinjurepercent", "counteractinjurevalue", "ignoredefenserate",
        "increasephydefense", "increasemagdefense", "lifesteal", "addattack", "adddefense", "dattack", "maxdattack",
        "increasedattack", "HitPercent", "DodgePercent", "StateDingShen", "StateMoveSpeed", "StateJiTui",
        "StateHunMi", "DeLucky", "defatalattack", "dedoubleattack", "genieattack", "frozenpercent", "palsypercent",
        "speeddownPercent", "recoverlifev", "recovermagicv", "addattackpercent", "adddefensepercent", "fatalhurt",
    ];

    public static readonly int[] ExtPropIndexShows = [1, 2, 3, 7, 11, 13, 14, 15, 16];
}
