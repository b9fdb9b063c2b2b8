import type { Load } from '#shell/kernel/feature.ts';
import { service } from '#shell/kernel/service.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

export interface MeetingRoomFieldProps {
  /** Those whose rooms can be chosen. A single one is decided, and so is its first room until somebody says otherwise. */
  communities: readonly WorkspaceCommunity[];
  /** The room's channel, or nothing. */
  value: string;
  onChange(channelId: string, community: WorkspaceCommunity): void;
}

/** Asks in which meeting room an event takes place. Provided by the meetings. */
export const meetingRoomField = service<Load<MeetingRoomFieldProps> | null>('meetingRoomField', null);
