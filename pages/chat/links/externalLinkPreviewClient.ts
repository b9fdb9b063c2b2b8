import type { LinkPreview } from '#contract/exchanges/serviceExchanges.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { createLimiter } from '#core/state/createLimiter.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { parseExternalLink } from './externalLinks.ts';

export type ExternalLinkPreviewResult = LinkPreview;
export type ReadyLinkPreview = Extract<LinkPreview, { status: 'READY' }>;

export interface ExternalLinkPreviewClient {
  /** What the page behind an address says of itself. The answer is kept for some minutes, also that there is none. */
  resolveExternalLinkPreview(url: string): Promise<ExternalLinkPreviewResult>;
  cachedExternalLinkPreview(url: string): ExternalLinkPreviewResult | undefined;
  /** Whether a place is worth keeping: the last page that was asked for had a preview, or none was asked for yet. */
  isPromising(): boolean;
}

const keptFor = 300_000;
const mostAtOnce = 4;
const unavailable: ExternalLinkPreviewResult = { status: 'UNAVAILABLE' };
const keyOf = (url: string) => `external-link-preview:${url}`;

function createExternalLinkPreviewClient({
  getClient,
  requests,
}: Pick<ServiceBackend, 'getClient' | 'requests'>): ExternalLinkPreviewClient {
  const limited = createLimiter(mostAtOnce);
  let isPromising = true;

  async function ask(url: string): Promise<ExternalLinkPreviewResult> {
    const host = bridge()?.linkPreview;
    if (!host) return unavailable;
    // The host asks the service in the person's name. A developer's page has a service of its own, which knows nobody.
    const isDevelopment = location.protocol === 'http:';
    const session = isDevelopment ? undefined : await getClient()?.auth.getSession();
    const accessToken = session?.data.session?.access_token;
    return readPreview(await host.resolve(accessToken ? { url, accessToken } : { url }));
  }

  return {
    resolveExternalLinkPreview: url =>
      requests.share(keyOf(url), keptFor, async () => {
        const preview = await limited(() => ask(url)).catch(() => unavailable);
        isPromising = preview.status === 'READY';
        return preview;
      }),
    cachedExternalLinkPreview: url => requests.readCached(keyOf(url)),
    isPromising: () => isPromising,
  };
}

export const externalLinkPreviewClient = createExternalLinkPreviewClient(serviceBackend);

/** The page loads pictures from nowhere else, so a preview brings its own along. */
export const safePreviewImageUrl = (image: ReadyLinkPreview['image']): string | null =>
  /^data:image\/(png|jpeg|webp|gif|avif);base64,/.test(image?.url ?? '') ? (image?.url ?? null) : null;

/** The service hands on what other people's pages say, and the host doesn't look at it. */
function readPreview(reply: unknown): ExternalLinkPreviewResult {
  if (!isRecord(reply) || reply.status !== 'READY') return unavailable;
  const target = parseExternalLink(readText(reply.finalUrl));
  if (!target) return unavailable;
  return {
    status: 'READY',
    finalUrl: target.url,
    title: readText(reply.title),
    description: readText(reply.description),
    siteName: readText(reply.siteName),
    domain: readText(reply.domain),
    image: readImage(reply.image),
  };
}

const readText = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

function readImage(value: unknown): NonNullable<ReadyLinkPreview['image']> | null {
  if (!isRecord(value)) return null;
  const { url, width, height } = value;
  return typeof url === 'string' && typeof width === 'number' && typeof height === 'number'
    ? { url, width, height }
    : null;
}
