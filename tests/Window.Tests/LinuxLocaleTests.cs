using QuietPieces.Desktop;

namespace QuietPieces.Window.Tests;

public class LinuxLocaleTests
{
    [Theory]
    [InlineData("LANG=de_DE.UTF-8", "DE")]
    [InlineData("LANG=en_US.UTF-8 LC_ADDRESS=de_DE.UTF-8 LC_TIME=en_DK.UTF-8", "DE")]
    [InlineData("LANG=de_AT@euro LC_MESSAGES=en_US.UTF-8", "AT")]
    [InlineData("LC_ALL=C.UTF-8 LANG=fr_FR", "FR")]
    [InlineData("LANG=eo LC_ALL=", null)]
    public void TheCountryIsThatOfAddressesAndMoneyAndNotOfTheLanguage(string desktop, string? country)
    {
        var variables = desktop.Split(' ').Select(static pair => pair.Split('=')).ToDictionary(static pair => pair[0], static pair => pair[1]);
        Assert.Equal(country, LinuxLocale.Country(variables.GetValueOrDefault));
    }
}
