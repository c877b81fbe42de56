using Peers;

namespace GameTests;

/// <summary>
/// Each purchase is stopped at one of its steps, and there the player presses pay again, the line is cut, the game is killed, or another
/// role enters. What was paid is credited once, to the role that ordered it, and no order is made in between.
/// </summary>
public sealed class PurchaseTroubleTests : AppStoreTest
{
    const string Store = "应用商店", Wallet = "电子钱包", Code = "扫码支付", Card = "银行卡", First = "晨风", Second = "晚霞";

    enum Step { Ordered, Opening, Open, Paid, HandedIn, Confirmed }

    enum Trouble { PayAgain, LineCut, GameKilled, RoleSwitched }

    /// <summary>Those of the server's orders, in their order.</summary>
    readonly List<(int Role, bool Paid)> _expected = [];

    Player _player = null!;
    string _way = "";

    [Theory]
    [InlineData(Store)]
    [InlineData(Wallet)]
    [InlineData(Code)]
    [InlineData(Card)]
    public void What_was_paid_is_credited_once_to_the_role_that_ordered_it(string way)
    {
        _way = way;
        _player = Start(way == Store ? PlatformKind.IPhone : PlatformKind.Android).SignIn(First).MakeRole(First).Press("BtnNew").MakeRole(Second).EnterRole();
        OpenShop();
        foreach (Step step in Enum.GetValues<Step>())
        {
            if (step > Step.Paid && way != Store) continue;    // a provider tells the server itself

            foreach (Trouble trouble in Enum.GetValues<Trouble>())
            {
                if (step == Step.Open && trouble is Trouble.PayAgain or Trouble.RoleSwitched) continue;    // the store's screen has the keys

                Buy(step, trouble);
            }
        }
    }

    int Role => Servers.Game.Players.Single().Role;

    void OpenShop() => _player.Press("BtnShop").Press(_way);

    void Buy(Step step, Trouble trouble)
    {
        int own = _expected.Count;
        _expected.Add((Role, step >= Step.Paid));
        using var opening = new ManualResetEventSlim(step != Step.Opening);
        Stop(step, opening);
        _player.Press("BtnPay");
        if (step >= Step.Open) _player.WaitFor("确认付款");
        if (step >= Step.Paid) _player.Press("确认付款");
        Until(() => _stopped || step == Step.Open, () => $"{step} never came, for {trouble}");
        (Servers.Game.Ignore, Servers.Game.Withhold, Servers.Web.Spoil) = (null, null, null);

        bool waits = step < Step.Open, survives = step is Step.Opening or Step.Open && trouble != Trouble.GameKilled;
        if (waits && trouble is Trouble.PayAgain or Trouble.RoleSwitched) WaitForPatience();
        Make(trouble, isBusy: step == Step.Opening && _way == Store);
        opening.Set();
        if (survives) _player.Press("确认付款");
        if (survives) _expected[own] = (_expected[own].Role, true);

        (int, bool)[] orders = [];
        Until(() => (orders = Servers.Memory.Change(() => Shop.Orders.Select(order => (order.Role, order.Paid)).ToArray())).SequenceEqual(_expected),
            () => $"{step}, {trouble}: {string.Join(' ', orders)} in place of {string.Join(' ', _expected)}");
        WaitForBalance(_player, 60 * _expected.Count(order => order == (Role, true)));
        if (_way != Store) return;

        Until(() => Stored(_player).Receipt == "");
        if ((step, trouble) == (Step.Paid, Trouble.GameKilled)) Assert.StartsWith("""{"killapp":"1",""", HandedIn[^1].Facts);
        if ((step, trouble) == (Step.Confirmed, Trouble.LineCut)) Assert.Equal((HandedIn[^2].Receipt, ""), (HandedIn[^1].Receipt, HandedIn[^1].Facts));
    }

    volatile bool _stopped;

    /// <summary>Loses or holds back what leads on from there.</summary>
    void Stop(Step step, ManualResetEventSlim opening)
    {
        _stopped = false;
        bool Stops(Step at, bool met) => at == step && met && (_stopped = true);

        Servers.Game.Ignore = (_, packet) => Stops(Step.HandedIn, Begins(packet, "d10d03"));
        Servers.Game.Withhold = (session, packet) => Stops(Step.Ordered, Begins(packet, "d10d0a")) || Stops(Step.Confirmed, IsNotice(session, packet));
        Servers.Web.Spoil = call =>
        {
            if (Stops(Step.Opening, call.Path == "/pay/show" || call.Path == "/store/products" && !call["ids"].Contains(','))) opening.Wait();
            return Stops(Step.Paid, call.Path is "/pay/pay" or "/store/buy") ? "lost" : null;
        };
    }

    void WaitForPatience()
    {
        Pass(40);
        _player.WaitFor("当前网络繁忙，请稍后再试");
        Until(() => Servers.Game.Players.Any());    // an order that never came has cost him the line
    }

    /// <param name="isBusy">The game has to wait for the receipt, which would go to the next order.</param>
    void Make(Trouble trouble, bool isBusy)
    {
        switch (trouble)
        {
            case Trouble.PayAgain when isBusy:
                _player.Press("BtnPay").WaitFor("上一笔订单还在处理");
                break;
            case Trouble.PayAgain:
                _player.Press("BtnPay").Press("取消");
                _expected.Add((Role, false));
                break;
            case Trouble.LineCut:
                CutLine();
                break;
            case Trouble.GameKilled:
                _player.Do(Disk.Wait).Kill().Start().ReturnToHall(First);    // the phone goes on without the game, and ends its own writing
                OpenShop();
                break;
            case Trouble.RoleSwitched:
                string other = Servers.Game.Accounts.Values.SelectMany(account => account.Roles).Single(role => role.Id != Role).Name;
                _player.Press("GUI_Shop/Close").Press("BtnSettings").Press("帐号").Press("切换角色").Press("GUI_Role/" + other).EnterRole();
                OpenShop();
                break;
        }
    }
}
