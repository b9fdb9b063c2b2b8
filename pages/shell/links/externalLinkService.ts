import { normalizeExternalUrl } from '#contract/links/externalUrl.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { createCopyTable } from '#i18n/copy/copyTable.ts';

type ExternalLinkRefusal = 'UNSAFE_EXTERNAL_URL' | 'EXTERNAL_URL_CANCELLED' | 'EXTERNAL_URL_OPEN_FAILED';
export type ExternalLinkResult = { readonly ok: true } | { readonly ok: false; readonly reason: ExternalLinkRefusal };

const sentences = createCopyTable({
  unsafe: [
    'This link can’t be opened safely.',
    'Bu bağlantı güvenle açılamıyor.',
    'Dieser Link lässt sich nicht sicher öffnen.',
    'Ce lien ne peut pas être ouvert en toute sécurité.',
    'Este enlace no se puede abrir de forma segura.',
    'Questo link non può essere aperto in modo sicuro.',
    'Esta ligação não pode ser aberta em segurança.',
    'Deze link kan niet veilig worden geopend.',
    'Tego linku nie można bezpiecznie otworzyć.',
    'Эту ссылку нельзя открыть безопасно.',
  ],
  failed: [
    'The link couldn’t be opened. Check your default browser and try again.',
    'Bağlantı açılamadı. Varsayılan tarayıcını kontrol edip tekrar dene.',
    'Der Link ließ sich nicht öffnen. Prüf deinen Standardbrowser und versuch es noch mal.',
    'Le lien n’a pas pu s’ouvrir. Vérifie ton navigateur par défaut et réessaie.',
    'No se pudo abrir el enlace. Revisa tu navegador predeterminado e inténtalo de nuevo.',
    'Non è stato possibile aprire il link. Controlla il browser predefinito e riprova.',
    'Não foi possível abrir a ligação. Verifica o teu navegador predefinido e tenta outra vez.',
    'De link kon niet worden geopend. Controleer je standaardbrowser en probeer het opnieuw.',
    'Nie udało się otworzyć linku. Sprawdź domyślną przeglądarkę i spróbuj ponownie.',
    'Не удалось открыть ссылку. Проверь браузер по умолчанию и попробуй ещё раз.',
  ],
});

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
    const { unsafe, failed } = sentences(locale);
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
