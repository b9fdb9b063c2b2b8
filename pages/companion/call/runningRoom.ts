import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ScreenSharing } from '#voice/session/voiceOperations.ts';
import { loan } from '../lending/loan.ts';

export interface PersonInRoom {
  readonly userId: string;
  readonly isOwn: boolean;
  readonly displayName: string;
  readonly isSpeaking: boolean;
  readonly isMuted: boolean;
}

export interface RoomPicture {
  readonly id: string;
  readonly userId: string;
  readonly name: string;
  /** Otherwise a camera. */
  readonly isScreen: boolean;
  readonly isOwn: boolean;
}

export interface RunningRoom {
  /** Of the channel or the conversation: a call there has its window where the last one had it. */
  readonly id: string;
  /** Belongs to a conversation and not to a channel. */
  readonly isCall: boolean;
  /** A screen that is shown there can be watched by everybody who may enter. */
  readonly isStreamed: boolean;
  /** What is shown and said there, wherever the person looks. */
  readonly isRecorded: boolean;
  /** How many only watch what is shown there, and hear what is said. */
  readonly watching: number;
  /** The channel's name, or in a call the other person's or the group's. */
  readonly name: string;
  readonly communityName?: string | undefined;
  readonly people: readonly PersonInRoom[];
  readonly pictures: readonly RoomPicture[];
  readonly muted: boolean;
  readonly deafened: boolean;
  readonly canSpeak: boolean;
  readonly canUseCamera: boolean;
  readonly cameraEnabled: boolean;
  readonly isSharing: boolean;
  readonly canShare: boolean;
}

export type RoomAction = 'toggleMute' | 'toggleDeafen' | 'toggleCamera' | 'toggleSharing' | 'leave';

/** Where the person is talking; null while they are not. Sound and microphone stay with the main window. */
export const runningRoom = loan<
  RunningRoom | null,
  {
    control(action: RoomAction): ServiceResult;
    /** Answers a window's offer of places for these pictures. */
    passPictures(ids: readonly string[], offer: string): Promise<ServiceResult<string>>;
    showScreen(...screen: Parameters<ScreenSharing['startScreenShare']>): Promise<ServiceResult>;
  }
>('runningRoom');
