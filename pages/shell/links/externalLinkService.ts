import { normalizeExternalUrl } from '#contract/links/externalUrl.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

type ExternalLinkRefusal =
  'UNSAFE_EXTERNAL_URL' | 'EXTERNAL_URL_CANCELLED' | 'EXTERNAL_URL_OPEN_FAILED' | 'EXTERNAL_URL_DEMO';
export type ExternalLinkResult = { readonly ok: true } | { readonly ok: false; readonly reason: ExternalLinkRefusal };

const sentences = createTextGroup('common', 'link');

const refuse = (reason: ExternalLinkRefusal): ExternalLinkResult => ({ ok: false, reason });

/** Leads out of the application, into the person's own browser. */
export const externalLinkService = {
  /** The address that a run of text names, or nothing when it can't be opened. */
  normalizeUrl: (text: string): string | null => normalizeExternalUrl(text),

  isSafeUrl: (address: string): boolean => normalizeExternalUrl(address) !== null,

  getDisplayDomain: (address: string): string => (URL.parse(address)?.hostname ?? '').replace(/^www\./, ''),

  /** Opens nothing once `isCurrent` says no. */
  async openExternalUrl(
    address: string,
    { isCurrent }: { isCurrent?: () => boolean } = {},
  ): Promise<ExternalLinkResult> {
    const url = normalizeExternalUrl(address);
    if (!url) return refuse('UNSAFE_EXTERNAL_URL');
    if (isCurrent?.() === false) return refuse('EXTERNAL_URL_CANCELLED');
    if (isDemoDataSource) return refuse('EXTERNAL_URL_DEMO');
    const host = bridge()?.externalLinks;
    if (!host) return openTab(url) ? { ok: true } : refuse('EXTERNAL_URL_OPEN_FAILED');
    const answer = await host.openUrl(url).catch(() => null);
    if (answer?.ok) return { ok: true };
    return refuse(answer?.error === 'EXTERNAL_URL_CANCELLED' ? answer.error : 'EXTERNAL_URL_OPEN_FAILED');
  },

  /** Browsers open a window only while they handle a click: this one waits for the address that is still being asked for. */
  prepareExternalWindow(): Window | null {
    const prepared = window.open('about:blank', '_blank');
    // The page that it will show must not reach back into this one.
    if (prepared) prepared.opener = null;
    return prepared;
  },

  getUserFriendlyError(reason: string, locale = 'en'): string {
    const { demo, unsafe, failed } = sentences(locale);
    if (reason === 'EXTERNAL_URL_DEMO') return demo;
    return reason === 'UNSAFE_EXTERNAL_URL' ? unsafe : failed;
  },
};

/** With "noopener" browsers answer nothing, so whether it worked is only known without. */
function openTab(url: string): boolean {
  const tab = window.open('about:blank', '_blank');
  if (!tab) return false;
  tab.opener = null;
  tab.location.replace(url);
  return true;
}
