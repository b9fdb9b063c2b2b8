import type { DeliveryStatus } from '../history/workspaceMessage.ts';

interface DeliveryState {
  /** The end of the keys of its texts. */
  readonly word: 'delivered' | 'sending' | 'queued_offline' | 'retryable_failed' | 'failed';
  readonly tone: 'calm' | 'waiting' | 'failed';
  readonly canRetry: boolean;
  readonly canRemove: boolean;
}

/** What a message of one's own says about its way. What the backend has stored, everybody else can read. */
export const deliveryStates: Readonly<Record<DeliveryStatus, DeliveryState>> = {
  sent: { word: 'delivered', tone: 'calm', canRetry: false, canRemove: false },
  sending: { word: 'sending', tone: 'waiting', canRetry: false, canRemove: false },
  uploading: { word: 'sending', tone: 'waiting', canRetry: false, canRemove: true },
  queued_offline: { word: 'queued_offline', tone: 'waiting', canRetry: false, canRemove: true },
  retryable_failed: { word: 'retryable_failed', tone: 'failed', canRetry: true, canRemove: true },
  failed: { word: 'failed', tone: 'failed', canRetry: false, canRemove: true },
};
