import type { ChannelHistory } from '#chat/history/channelHistory.ts';
import type { MessagePlace } from '#chat/history/channelMessages.ts';
import type { MessageDraft } from '#chat/sending/sendMessage.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { loan } from '../lending/loan.ts';
import type { Translates } from '../translation/lentTranslation.ts';

/** A community with its channels, by its id. Of large ones only the person themselves is among the members. */
export const lentCommunity = loan<
  WorkspaceCommunity,
  Pick<Translates, 'translate'> & {
    /** The person has read a channel up to there. */
    markRead(place: { channelId: string; messageId: string }): ServiceResult;
    /** Shows a channel in the main window, or where the person left the community. */
    open(channelId?: string): Promise<ServiceResult<boolean>>;
  }
>('community');

export type ChannelHistoryStep = 'refreshChannel' | 'loadOlder' | 'loadNewer' | 'returnToNewest';

/** What was said in a channel, by the ids of community and channel, and what the person says there. */
export const lentChannel = loan<
  ChannelHistory,
  {
    read(step: ChannelHistoryStep): Promise<ServiceResult>;
    /** The person has its newest messages before their eyes, or no longer. */
    watch(isWatching: boolean): ServiceResult;
    showMessage(messageId: string): Promise<ServiceResult<boolean>>;
    send(draft: MessageDraft): Promise<ServiceResult<boolean>>;
    retry(message: MessagePlace): ServiceResult;
    removeUnsent(message: MessagePlace): ServiceResult;
    edit(message: MessagePlace, body: string): Promise<ServiceResult<boolean>>;
    remove(message: MessagePlace): Promise<ServiceResult<boolean>>;
    react(message: MessagePlace, emoji: string): ServiceResult;
  }
>('channel');
