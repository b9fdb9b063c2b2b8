export type SendFailureReason = keyof typeof reasons;
export type RecoveryAction = 'retry' | 'copy_text' | 'remove' | 'wait' | 'reopen_channel';

const reasons = {
  offline: {
    retryable: true,
    userMessage: 'You are offline. Keep the message text and try again when Corvela reconnects.',
  },
  backend_unreachable: {
    retryable: true,
    userMessage: 'Corvela cannot reach the chat service right now. You can retry when the connection recovers.',
  },
  channel_deleted: {
    retryable: false,
    userMessage: 'This channel is no longer available. Remove the queued action or choose another channel.',
    actions: ['remove', 'reopen_channel'],
  },
  permission_lost: {
    retryable: false,
    userMessage: 'You no longer have permission to complete this action.',
    actions: ['remove', 'reopen_channel'],
  },
  message_deleted: {
    retryable: false,
    userMessage: 'That message was deleted before this action could sync.',
    actions: ['remove', 'copy_text'],
  },
  attachment_failed: {
    retryable: true,
    userMessage: 'The attachment could not be uploaded. Remove it or retry the upload.',
    actions: ['retry', 'remove'],
  },
  duplicate_client_message: {
    retryable: false,
    userMessage: 'This message already reached the server, so Corvela will not send it again.',
    actions: ['remove'],
  },
  slow_mode: {
    retryable: true,
    userMessage: 'Slow mode is active. Wait a moment before retrying.',
    actions: ['wait', 'retry', 'copy_text'],
  },
  rate_limited: {
    retryable: true,
    userMessage: 'Corvela is limiting this action for a moment. Wait and try again.',
    actions: ['wait', 'retry', 'copy_text'],
  },
  queue_full: {
    retryable: false,
    userMessage: 'The offline queue is full. Copy this message and retry after Corvela reconnects.',
    actions: ['copy_text', 'remove', 'wait'],
  },
  unknown: { retryable: true, userMessage: 'Corvela could not sync this action. You can retry or remove it.' },
} as const satisfies Record<string, { retryable: boolean; userMessage: string; actions?: readonly RecoveryAction[] }>;

export interface SendFailure {
  /** As "sendMessage", "editMessage" or "uploadAttachment". */
  actionType: string;
  errorCode?: string | null | undefined;
  errorMessage?: string | null | undefined;
  /** The browser's own word when absent. */
  browserOnline?: boolean | undefined;
}

/** Why an action failed, as far as its error tells. */
export function classifySendFailure(failure: SendFailure): SendFailureReason {
  const code = (failure.errorCode ?? '').toLowerCase();
  const message = (failure.errorMessage ?? '').toLowerCase();
  const says = (...words: string[]) => words.every(word => message.includes(word));
  const isOnline = failure.browserOnline ?? globalThis.navigator?.onLine !== false;

  if (!isOnline) return 'offline';
  if (code.includes('network') || says('failed to fetch') || says('network')) return 'backend_unreachable';
  if (code.includes('rate') || says('rate limit')) return 'rate_limited';
  if (code.includes('queue_full') || says('queue is full')) return 'queue_full';
  if (code.includes('slow') || says('slow mode')) return 'slow_mode';
  if (/permission|forbidden/.test(`${code} ${message}`)) return 'permission_lost';
  if (code.includes('channel_not_found') || says('channel', 'not found')) return 'channel_deleted';
  if (code.includes('message_not_found') || says('message', 'deleted')) return 'message_deleted';
  if (code.includes('duplicate') || says('duplicate') || says('client_message')) return 'duplicate_client_message';
  if (failure.actionType === 'uploadAttachment' || code.includes('upload') || says('upload')) {
    return 'attachment_failed';
  }
  return 'unknown';
}

/** What people may do about it, the most helpful first. */
export function sendFailureRecoveryActions(reason: SendFailureReason, actionType: string): readonly RecoveryAction[] {
  const found = reasons[reason];
  if ('actions' in found) return found.actions;
  return ['sendMessage', 'editMessage'].includes(actionType) ? ['retry', 'copy_text', 'remove'] : ['retry', 'remove'];
}

export interface SendFailureClassification {
  readonly code: SendFailureReason;
  readonly actionType: string;
  readonly userMessage: string;
  readonly retryable: boolean;
  readonly resolutionActions: readonly RecoveryAction[];
}

export const sendFailureClassifier = {
  classify(failure: SendFailure): SendFailureClassification {
    const code = classifySendFailure(failure);
    const { actionType } = failure;
    const { userMessage, retryable } = reasons[code];
    return {
      code,
      actionType,
      userMessage,
      retryable,
      resolutionActions: sendFailureRecoveryActions(code, actionType),
    };
  },
};
