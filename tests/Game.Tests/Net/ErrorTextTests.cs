using Xunit;

namespace Dawnmere.Game.Tests.Net;

public class ErrorTextTests
{
    [Theory]
    [InlineData(1, false, "")]
    [InlineData(-12, false, "")]
    [InlineData(-9, false, "货币不足！")]
    [InlineData(-401, false, "商店类型不存在")]
    [InlineData(-2001, true, "活动未开启！")]
    [InlineData(-2001, false, "竞价时间已结束！")]
    public void Server_error_has_a_text(int code, bool activity, string text) =>
        Assert.Equal(text, StdErrorCode.GetErrMsg(code, activity));

    [Theory]
    [InlineData(-2009, "[3A1D12]角色禁止登录，如有疑问请联系客服[-]")]
    [InlineData(-2014, "[3A1D12]游戏登录失败，请稍后再试[-2014][-]")]
    [InlineData(-5, "[3A1D12]登陆游戏服务器时失败, 错误码:-5[-]")]
    public void Refused_login_shows_its_error_code(int code, string text) =>
        Assert.Equal(text, StdErrorCode.GetConnectErrorMsg(code));
}
