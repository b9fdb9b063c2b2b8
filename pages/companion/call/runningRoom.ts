import type { ServiceResult } from '#core/values/serviceResult.ts';
import { loan } from '../lending/loan.ts';

interface PersonInRoom {
  readonly userId: string;
  readonly displayName: string;
  readonly isSpeaking: boolean;
  readonly isMuted: boolean;
}

export interface RunningRoom {
  /** Of the channel or the conversation: a call there has its window where the last one had it. */
  readonly id: string;
  /** Belongs to a conversation and not to a channel. */
  readonly isCall: boolean;
  /** The channel's name, or in a call the other person's or the group's. */
  readonly name: string;
  readonly communityName?: string | undefined;
  readonly people: readonly PersonInRoom[];
  readonly muted: boolean;
  readonly deafened: boolean;
  readonly canSpeak: boolean;
  readonly canUseCamera: boolean;
  readonly cameraEnabled: boolean;
}

export type RoomAction = 'toggleMute' | 'toggleDeafen' | 'toggleCamera' | 'leave';

/** Where the person is talking; null while they are not. Sound and microphone stay with the main window. */
export const runningRoom = loan<RunningRoom | null, { control(action: RoomAction): ServiceResult }>('runningRoom');
