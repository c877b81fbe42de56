namespace VTPublic.WordsCheck;

public static class SpecialCode
{
    /// <summary>Names may hold these besides letters and digits.</summary>
    public const string AcceptNameCode = "０１２３４５６７８９ＡＢＣＤＥＦＧＨＩＪＫＬＭＮＯＰＱＲＳＴＵＶＷＸＹＺａｂｃｄｅｆｇｈｉｊｋｌｍｎｏｐｑｒｓｔｕｖｗｘｙｚ-_";
}
