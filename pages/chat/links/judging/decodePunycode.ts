/** What a label of a host name says that begins with "xn--". The platform writes such labels but never reads them. */
export function decodePunycode(label: string): string {
  const coded = label.replace(/^xn--/i, '').toLowerCase();
  const plainEnd = Math.max(0, coded.lastIndexOf('-'));
  const letters = [...coded.slice(0, plainEnd)];
  let code = 128;
  let bias = 72;
  let place = 0;
  // With a hyphen, reading starts behind the last one; without any, as in "80ak6aa92e", plainEnd
  // is 0 and every character is a digit.
  let at = plainEnd && plainEnd + 1;
  while (at < coded.length) {
    const before = place;
    for (let step = 36, weight = 1; ; step += 36) {
      const digit = digits.indexOf(coded[at] ?? ' ');
      at += 1;
      // A character that is no digit, or an end in the middle of a number, gives back the whole
      // label as it came.
      if (digit < 0) return label;
      place += digit * weight;
      const threshold = Math.min(26, Math.max(1, step - bias));
      if (digit < threshold) break;
      weight *= 36 - threshold;
    }
    const length = letters.length + 1;
    bias = adapt(place - before, length, before === 0);
    // For "xn--bnk-6cd" the digits 32, 2 and 3 make 32 + 2·35 + 3·1225 = 3777. Divided by the new
    // length 4, that is 944, so the code is 1072, a Cyrillic "а"; the remainder 1 puts it behind
    // "b".
    code += Math.floor(place / length);
    place %= length;
    // String.fromCodePoint would throw beyond this limit.
    if (code > 0x10ffff) return label;
    letters.splice(place, 0, String.fromCodePoint(code));
    place += 1;
  }
  return letters.join('');
}

const digits = 'abcdefghijklmnopqrstuvwxyz0123456789';

function adapt(distance: number, length: number, isFirst: boolean): number {
  let rest = Math.floor(distance / (isFirst ? 700 : 2));
  rest += Math.floor(rest / length);
  let steps = 0;
  for (; rest > 455; steps += 36) rest = Math.floor(rest / 35);
  return steps + Math.floor((36 * rest) / (rest + 38));
}
