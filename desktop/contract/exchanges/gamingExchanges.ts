import type { OpenedWindow } from './companionExchanges.ts';
import type { PushReaders } from './exchange.ts';
import { accept, isOneOf } from './reader.ts';

export interface GamingVoice {
  status: 'connected' | 'reconnecting';
  muted: boolean;
  deafened: boolean;
  roomContext: { communityId: string; channelId: string; channelName: string } | null;
  roomChatReady?: true;
}

export type GamingVoiceControl = 'mute' | 'deafen';

export interface GamingRoomMessage {
  communityId: string;
  channelId: string;
  authorId: string;
  body: string;
}

interface GamingRoomReply {
  id: string;
  communityId: string;
  channelId: string;
  body: string;
}

/** The small window over a game, and the page that holds the voice connection for it. */
export interface GamingRequests {
  companionEnterGamingMode(): OpenedWindow;
  companionExitGamingMode(): boolean;
  companionPublishGamingVoice(voice: GamingVoice | null): boolean;
  companionFocusGamingReply(): boolean;
  companionRaiseGamingNotification(): boolean;
  companionGetGamingVoice(): GamingVoice | null;
  companionControlGamingVoice(control: GamingVoiceControl): boolean;
  companionPublishGamingRoomMessage(message: GamingRoomMessage): boolean;
  companionSendGamingRoomReply(text: string): boolean;
  companionCompleteGamingRoomReply(result: { id: string; ok: boolean }): boolean;
}

export interface GamingPushes {
  companionGamingVoiceControl: GamingVoiceControl;
  companionGamingRoomMessage: GamingRoomMessage;
  companionGamingRoomReply: GamingRoomReply;
}

export const isVoiceControl = isOneOf<GamingVoiceControl>('mute', 'deafen');

export const gamingPushes: PushReaders<GamingPushes> = {
  companionGamingVoiceControl: accept(isVoiceControl),
  // These come from the host alone, so what they carry isn't looked at.
  companionGamingRoomMessage: value => value as GamingRoomMessage,
  companionGamingRoomReply: value => value as GamingRoomReply,
};
