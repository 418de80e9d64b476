namespace Dawnmere.Game;

public sealed class ConfigMessageText : ListTable<ConfigMessageText, MessageTextVO>
{
    public List<MessageTextVO>? ListMessageTextVOCfg => Rows;

    public Dictionary<int, MessageTextVO> DictMessageTextVOCfg => RowsById;

    public MessageTextVO? GetMessageTextVODataById(int id) => Find(id);
}
