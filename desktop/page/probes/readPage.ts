export const attributeOf = (name: string): string | null => document.documentElement.getAttribute(name);

const collapse = (text: string): string => text.replace(/\s+/g, ' ').trim();

/** What a person reads there. */
export const shownText = (element: HTMLElement | null | undefined): string =>
  // biome-ignore lint/performance/useDomNodeTextContent: hidden words are nothing that people read.
  collapse(element?.innerText ?? '');

export const visibleText = (): string => shownText(document.body);

/** Reports are read by others: neither an address nor a token may stand in them. */
export const redact = (text: string, length = 160): string =>
  text
    .replace(/[\w.%+-]+@[a-z\d.-]+/gi, '[email]')
    .replace(/eyJ[\w-]{8,}/g, '[jwt]')
    .slice(0, length);

const longestControl = 80;

/** What people can press whose words speak of one of these. */
export function findControls(words: readonly string[], most: number): string[] {
  const controls = document.querySelectorAll<HTMLElement>('button, a, [role="button"]');
  return [...controls]
    .map(control => (shownText(control) || collapse(control.ariaLabel ?? '')).toLowerCase())
    .filter(text => text && text.length <= longestControl && words.some(word => text.includes(word)))
    .slice(0, most);
}

export const moneyActions = [
  'payout',
  'paid live',
  'fan-funding',
  'fan funding',
  'affiliate payout',
  'buy ad',
  'place ad',
] as const;

/** What the start of the page found out about the schema of its backend. */
export const schemaContracts = () => ({
  clientSchemaContractVersion: attributeOf('data-client-schema-contract'),
  serverSchemaContractVersion: attributeOf('data-server-schema-contract'),
});
