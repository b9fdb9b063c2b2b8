import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isOneOf, isRecord, isText } from './reader.ts';
import { sanitizeText } from './sanitizeText.ts';

export interface IncomingCallToastPayload {
  inviteId: string;
  callId: string;
  conversationId: string;
  callerId: string;
  callerDisplayName: string;
  callType: 'voice' | 'video';
  startedAt: string;
  callerUsername?: string | undefined;
  callerAvatarPath?: string | undefined;
  callerAvatarUrl?: string | undefined;
  callerAvatarUpdatedAt?: string | undefined;
  subtitle?: string | undefined;
}

export type IncomingCallAction = 'accept' | 'decline' | 'message';

export interface CallRequests {
  incomingCallShow(call: IncomingCallToastPayload): void;
  incomingCallDismiss(): void;
  /** Comes from the call card's own window. */
  incomingCallRespond(action: IncomingCallAction): void;
}

export interface CallPushes {
  incomingCallAction: { action: IncomingCallAction; inviteId: string };
}

const isCallType = isOneOf('voice', 'video');
const isCallAction = isOneOf<IncomingCallAction>('accept', 'decline', 'message');
const isId = (text: string) => /^[\w-]{1,128}$/.test(text);
const isTime = (text: string) => text.length <= 64 && !Number.isNaN(Date.parse(text));
export const isAvatarPath = (text: string) =>
  text.length <= 512 && /^[\da-f-]{36}\/(?:avatar|cover)\/[\w./-]+$/i.test(text) && !text.includes('..');

/** Nothing where no text is given, null for a text that fails. It is never cut: that would make it name another thing. */
function whole(value: unknown, test: (text: string) => boolean): string | null | undefined {
  const text = sanitizeText(value, Number.POSITIVE_INFINITY);
  return text === undefined || test(text) ? text : null;
}

function readImageAddress(value: unknown): string | undefined {
  const address = isText(value, 2048) ? URL.parse(value) : null;
  return address && /^https?:$/.test(address.protocol) ? address.href : undefined;
}

function parseIncomingCallToastPayload(value: unknown): IncomingCallToastPayload | null {
  if (!isRecord(value)) return null;
  const inviteId = whole(value.inviteId, isId);
  const callId = whole(value.callId, isId);
  const conversationId = whole(value.conversationId, isId);
  const callerId = whole(value.callerId, isId);
  const callerDisplayName = sanitizeText(value.callerDisplayName, 80);
  const { callType } = value;
  const startedAt = whole(value.startedAt, isTime);
  const callerAvatarPath = whole(value.callerAvatarPath, isAvatarPath);
  const callerAvatarUpdatedAt = whole(value.callerAvatarUpdatedAt, isTime);
  if (!inviteId || !callId || !conversationId || !callerId) return null;
  if (!callerDisplayName || !isCallType(callType) || !startedAt) return null;
  if (callerAvatarPath === null || callerAvatarUpdatedAt === null) return null;
  return {
    inviteId,
    callId,
    conversationId,
    callerId,
    callerDisplayName,
    callType,
    startedAt,
    callerUsername: sanitizeText(value.callerUsername, 80),
    callerAvatarPath,
    callerAvatarUrl: readImageAddress(value.callerAvatarUrl),
    callerAvatarUpdatedAt,
    subtitle: sanitizeText(value.subtitle, 120),
  };
}

export const callPayloads: Payloads<CallRequests> = {
  incomingCallShow: { read: parseIncomingCallToastPayload, refusal: 'INVALID_INCOMING_CALL_PAYLOAD' },
  incomingCallDismiss: null,
  incomingCallRespond: { read: accept(isCallAction), refusal: 'INVALID_INCOMING_CALL_ACTION' },
};

export const callPushes: PushReaders<CallPushes> = {
  incomingCallAction: value =>
    isRecord(value) && isCallAction(value.action) && isText(value.inviteId)
      ? { action: value.action, inviteId: value.inviteId }
      : null,
};
