/** Newer browsers write these without decimals. All devices keep their amounts in hundredths. */
const currenciesInHundredths = ['COP', 'HUF', 'IDR', 'PKR'];

/** What a format of a currency needs so that it divides amounts as they are stored. */
export const storedDecimals = (currency: string): Intl.NumberFormatOptions =>
  currenciesInHundredths.includes(currency) ? { minimumFractionDigits: 2 } : {};
