const palette = ['#007571', '#10C2BB', '#C24D0F', '#FF772E', '#752C05'];

/** The same number for the same text. */
export const seedOf = (text: string): number =>
  Array.from({ length: text.length }, (_, at) => text.charCodeAt(at)).reduce((sum, code) => sum + code, 0);

export const pick = <Item>(items: readonly Item[], text: string, offset = 0): Item =>
  items[(seedOf(text) + offset) % items.length]!;

const escaped: Readonly<Record<string, string>> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** A drawing in place of a photo, always the same for the same text. */
export function drawDemoPicture(text: string, label: string, shape: 'landscape' | 'square'): string {
  const [width, height] = shape === 'square' ? [640, 640] : [960, 540];
  const at = (x: number, y: number) => `${(width * x) / 100} ${(height * y) / 100}`;
  const stops = [
    [0, 0],
    [0.56, 4],
    [1, 2],
  ].map(([place = 0, offset]) => `<stop offset="${place}" stop-color="${pick(palette, text, offset)}"/>`);
  const svg = [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">`,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1">${stops.join('')}</linearGradient></defs>`,
    `<rect width="${width}" height="${height}" rx="42" fill="url(#g)"/>`,
    `<circle cx="${width * 0.78}" cy="${height * 0.2}" r="${height * 0.28}" fill="#fff" fill-opacity=".18"/>`,
    `<path d="M${at(0, 78)}C${at(24, 62)} ${at(42, 96)} ${at(100, 68)}V${height}H0Z" fill="#fff" fill-opacity=".16"/>`,
    `<text x="44" y="${height - 56}" fill="#fff" font-family="Segoe UI, Arial" font-size="34" font-weight="700">`,
    `${label.replace(/[&<>]/g, letter => escaped[letter] ?? letter)}</text></svg>`,
  ].join('');
  return `data:image/svg+xml;utf8,${encodeURIComponent(svg)}`;
}
