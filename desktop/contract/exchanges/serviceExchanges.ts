import type { CompanionSession } from '../bridge.ts';
import type { EdgeApiRequest, EdgeApiResponse } from '../edgeApi.ts';
import type { PushReaders } from './exchange.ts';

/** The access token is needed only where the hosted service makes the preview. */
interface LinkPreviewRequest {
  url: string;
  accessToken?: string;
}

export type LinkPreview =
  | { status: 'UNAVAILABLE' }
  | {
      status: 'READY';
      finalUrl: string;
      title: string;
      description: string;
      siteName: string;
      domain: string;
      image?: { url: string; width: number; height: number } | null;
    };

/** What the host carries to the backend or keeps for it. The answers have forms of their own. */
export interface ServiceRequests {
  edgeApiRequest(request: EdgeApiRequest): EdgeApiResponse;
  localLinkPreview(request: LinkPreviewRequest): LinkPreview;
  /** The stored text for "get", which is null when there is none. Fails where the host can't keep secrets. */
  rememberedAuth(operation: 'get' | 'set' | 'remove', value?: string): string | null | undefined;
  companionPublishSession(session: CompanionSession | null): boolean;
  companionReadSession(): CompanionSession | null;
}

export interface ServicePushes {
  companionSessionChanged: undefined;
}

export const servicePushes: PushReaders<ServicePushes> = {
  companionSessionChanged: () => undefined,
};
