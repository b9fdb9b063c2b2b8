/** Everywhere else people may have an account at fifteen. */
const minimumAges: Record<string, 16 | 18> = {
  DE: 16,
  HR: 16,
  HU: 16,
  IE: 16,
  LI: 16,
  LU: 16,
  NL: 16,
  PL: 16,
  RO: 16,
  SK: 16,
  TR: 18,
};

/**
 * `issueTicket` refuses a country that isn't in this list, even if `minimumAges` names it.
 */
const codes = `
  AD AE AG AI AL AM AO AR AT AU AW AZ BA BB BD BE BF BG BH BI BJ BM BN BO BR BS BT BW BZ CA CD CF CG CH CI CL CM CO CR
  CV CW CY CZ DE DJ DK DM DO DZ EC EE EG ES ET FI FJ FM FR GA GB GD GE GH GM GN GQ GR GT GW GY HK HN HR HT HU ID IE IL
  IN IQ IS IT JM JO JP KE KG KH KI KM KN KR KW KZ LA LB LC LI LK LR LS LT LU LV LY MA MC MD ME MG MH MK ML MN MO MR MT
  MU MV MW MX MY MZ NA NE NG NI NL NO NP NR NZ OM PA PE PG PH PK PL PS PT PW PY QA RO RS RW SA SB SC SE SG SI SK SL SM
  SN SO SR ST SV SZ TD TG TH TJ TL TM TN TO TR TT TV TW TZ UA UG US UY UZ VA VC VE VN VU WS XK YE ZA ZM ZW`;

/**
 * Without `trim` the leading line break would yield an empty first code. `DE` becomes `{ code:
 * 'DE', minimumAge: 16 }`, while `FR` has no entry above and gets 15.
 */
export const registrationCountries = codes
  .trim()
  .split(/\s+/)
  .map(code => ({ code, minimumAge: minimumAges[code] ?? 15 }));
