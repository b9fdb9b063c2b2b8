import { isSafeDeepLink } from '../links/deepLink.ts';
import type { PushReaders } from './exchange.ts';
import { accept, isRecord, isText } from './reader.ts';

/** What comes from outside the application. */
export interface HostPushes {
  deepLinkOpen: string;
  /** The moment as an ISO text. */
  powerResume: { timestamp: string };
}

export const hostPushes: PushReaders<HostPushes> = {
  deepLinkOpen: accept(isSafeDeepLink),
  powerResume: value => (isRecord(value) && isText(value.timestamp) ? { timestamp: value.timestamp } : null),
};
