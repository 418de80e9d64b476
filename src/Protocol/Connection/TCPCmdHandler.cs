/*
 * Turns a received command ID and body into an event object for the game. The table pairs command
 * IDs with the message type that their body holds, and ProcessServerCmd looks up the ID there and
 * decodes the body at once. A command without an entry is still delivered, with its body left as
 * raw bytes for the consumer to decode.
 */
namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Converts packets to events. Some messages are deserialized on the receiving thread.</summary>
public static class TCPCmdHandler
{
    /// <summary>
    /// The indexer syntax overwrites silently, so if two entries had the same command ID, the later
    /// one would win. Adding an entry moves a command from bytesData to objectData, so its consumer
    /// must change with it. Two commands share SC_SprUseGoods.
    /// </summary>
    public static IReadOnlyDictionary<int, Func<byte[], int, int, object>> ProtoUnmarshalFuncs { get; } =
        new Dictionary<int, Func<byte[], int, int, object>>
        {
            [(int)TCPGameServerCmds.CMD_SPR_MOVE] = ProtoHelper.Unmarshal<SpriteNotifyOtherMoveData>,
            [(int)TCPGameServerCmds.CMD_SPR_MOVEEND] = ProtoHelper.Unmarshal<SCMoveEnd>,
            [(int)TCPGameServerCmds.CMD_SPR_ACTTION] = ProtoHelper.Unmarshal<SpriteActionData>,
            [(int)TCPGameServerCmds.CMD_SPR_MAGICCODE] = ProtoHelper.Unmarshal<SpriteMagicCodeData>,
            [(int)TCPGameServerCmds.CMD_SPR_ATTACK] = ProtoHelper.Unmarshal<SpriteAttackResultData>,
            [(int)TCPGameServerCmds.CMD_SPR_INJURE] = ProtoHelper.Unmarshal<SpriteInjuredData>,
            [(int)TCPGameServerCmds.CMD_SPR_RELIFE] = ProtoHelper.Unmarshal<SpriteRelifeData>,
            [(int)TCPGameServerCmds.CMD_SYSTEM_MONSTER] = ProtoHelper.Unmarshal<MonsterData>,
            [(int)TCPGameServerCmds.CMD_SPR_MOD_GOODS] = ProtoHelper.Unmarshal<SCModGoods>,
            [(int)TCPGameServerCmds.CMD_SPR_NEWGOODSPACK] = ProtoHelper.Unmarshal<NewGoodsPackData>,
            [(int)TCPGameServerCmds.CMD_SPR_HITED] = ProtoHelper.Unmarshal<SpriteHitedData>,
            [(int)TCPGameServerCmds.CMD_SPR_HITEDEX] = ProtoHelper.Unmarshal<SpriteHitedDataEx>,
            [(int)TCPGameServerCmds.CMD_SPR_USEGOODS] = ProtoHelper.Unmarshal<SC_SprUseGoods>,
            [(int)TCPGameServerCmds.CMD_SPR_LOADALREADY] = ProtoHelper.Unmarshal<LoadAlreadyData>,
            [(int)TCPGameServerCmds.CMD_SPR_ROLESTATUSCMD] = ProtoHelper.Unmarshal<SC_StatusData>,
            [(int)TCPGameServerCmds.CMD_SPR_UPDATE_MONSTER_DATA] = ProtoHelper.Unmarshal<SC_MonsterDataChg>,
            [(int)TCPGameServerCmds.CMD_SPR_UPDATE_HERO_MOVEDATA] = ProtoHelper.Unmarshal<SC_HerorDataMoveData>,
            [(int)TCPGameServerCmds.CMD_SPR_USEGOODS_II] = ProtoHelper.Unmarshal<SC_SprUseGoods>,
        };

    /// <summary>
    /// Runs the decoder on the caller's thread and catches nothing, so an exception from a decoder
    /// reaches the caller.
    /// </summary>
    public static SVSocketConnectEventArgs ProcessServerCmd(int command, byte[] body)
    {
        // Null for an ID that is not in the table.
        var decode = ProtoUnmarshalFuncs.GetValueOrDefault(command);
        // bytesData depends on whether a decoder exists, not on what it returned.
        return new SVSocketConnectEventArgs
        {
            NetSocketType = NetSocketTypes.SOCKT_CMD,
            Error = "Success",
            CmdID = command,
            objectData = decode?.Invoke(body, 0, body.Length),
            bytesData = decode is null ? body : null,
        };
    }
}
