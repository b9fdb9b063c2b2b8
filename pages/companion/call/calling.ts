import type { ServiceResult } from '#core/values/serviceResult.ts';
import { loan } from '../lending/loan.ts';

export interface Calling {
  /** Whoever rings for the person, be it for a call or into a room. */
  readonly ring: { readonly userId: string; readonly name: string; readonly isVideo: boolean } | null;
  /** The conversation or group that the person calls or talks with. */
  readonly talkId: string | undefined;
  /** Whether they talk already. */
  readonly isInRoom: boolean;
}

/** The person's calls. The main window does what small ones ask for, as it holds the microphone. */
export const calling = loan<
  Calling,
  {
    /** Calls somebody, or goes back into the call that goes on with them. */
    call(conversationId: string, userId: string): ServiceResult | Promise<ServiceResult>;
    hangUp(): ServiceResult;
    answer(answer: 'accept' | 'decline'): Promise<ServiceResult>;
  }
>('calling');
