namespace VTPublic.Purchasing.Public;

/// <summary>The ways to pay, as the server numbers them.</summary>
public enum VTStore { AppleAppStore = 1, AliPay = 2, SzfPay = 3, UnionPay = 4, GooglePlay = 5, MyCard = 7, WxPay = 8, HuaWei = 10, BigPay = 250 }

public enum DeviceType { ApplePad, AndroidPad, ApplePhone, AndroidPhone }

/// <summary>Why the server refuses an order. It may send other numbers, too.</summary>
public enum OrderError
{
    Maintenance = 95,
    AccountNotBind = 100,
    Authentication = 101,
    ERR_BAN_DEVICE = 251, ERR_BAN_FOREIGNER, ERR_UNFORMAT_CASHTYPE, ERR_VALUE_CHANGE,
    ERR_ANTI_ADDITION_1 = 10108, ERR_ANTI_ADDITION_2, ERR_ANTI_ADDITION_3, ERR_ANTI_ADDITION_4, ERR_ANTI_ADDITION_5,
}

/// <summary>Names a callback for the server's notices.</summary>
public enum ValidateFuncID { Normal = 1, Validate = 2 }

public enum ProductType { Consumable, NonConsumable, Subscription }
