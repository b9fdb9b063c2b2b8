import { bridge } from '../bridge/bridge.ts';
import { remoteConfigService } from './remoteConfigService.ts';

export interface StatusPageService {
  getUrl(): string;
  isConfigured(): boolean;
  getDisplayDomain(): string;
  openStatusPage(): Promise<{ ok: true } | { ok: false; reason: string }>;
}

const getUrl = () => remoteConfigService.getSnapshot().urls.statusPageUrl.trim();

export const statusPageService: StatusPageService = {
  getUrl,
  isConfigured: () => getUrl() !== '',
  getDisplayDomain: () => URL.parse(getUrl())?.hostname ?? 'Not configured',
  async openStatusPage() {
    const url = getUrl();
    if (!url) return { ok: false, reason: 'STATUS_PAGE_URL_NOT_CONFIGURED' };
    const links = bridge()?.externalLinks;
    if (links) {
      const answer = await links.openUrl(url);
      return answer.ok ? { ok: true } : { ok: false, reason: answer.error };
    }
    window.open(url, '_blank', 'noopener,noreferrer');
    return { ok: true };
  },
};
