import type { ServiceResult } from '#core/values/serviceResult.ts';
import { loan } from '../lending/loan.ts';

interface PersonInRoom {
  readonly userId: string;
  readonly displayName: string;
  readonly isSpeaking: boolean;
  readonly isMuted: boolean;
}

export interface RunningRoom {
  /** The channel's name, or the other person's in a call. */
  readonly name: string;
  readonly communityName?: string | undefined;
  /** Between two people, who may have it in a window of its own. */
  readonly call?: { readonly callId: string; readonly conversationId: string } | undefined;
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
