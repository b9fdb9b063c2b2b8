import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { isStoredCategory } from '#communities/rules/channelCategories.ts';
import { keysOf } from '#core/values/keysOf.ts';
import type { JoinPolicy } from '../model/joinPolicy.ts';

export type RoomMode = 'voice' | 'meeting' | 'stage';

export const roomCapabilities = [
  'canPublishAudio',
  'canPublishVideo',
  'canShareScreen',
  'canSendChat',
  'canReact',
  'canRaiseHand',
] as const;
type RoomCapability = (typeof roomCapabilities)[number];

export const moderationRules = ['allowParticipantMute', 'allowParticipantRemove', 'raiseHandRequired'] as const;
type ModerationRule = (typeof moderationRules)[number];

/** What those who look after a room decide about it. */
export interface MeetingRoomDraft {
  readonly title: string;
  readonly description: string;
  readonly mode: RoomMode;
  /** Where the room's voice channel stands. It is decided once. */
  readonly categoryId: string | null;
  readonly linkedChatChannelId: string | null;
  readonly joinPolicy: JoinPolicy;
  readonly capabilities: Readonly<Record<RoomCapability, boolean>>;
  readonly waitingRoomEnabled: boolean;
  /** Most people only listen. For stages. */
  readonly audienceMode: boolean;
  readonly maxParticipants: number;
  readonly moderationPolicy: Readonly<Record<ModerationRule, boolean>>;
}

/** A room that a community keeps for its meetings. */
export interface CommunityMeetingRoom extends Omit<MeetingRoomDraft, 'categoryId'> {
  readonly id: string;
  readonly channelId: string | null;
  readonly activeSessionCount: number;
  /** Somebody asks to be let in. Undefined where the list of rooms doesn't tell it. */
  readonly hasWaiting: boolean | undefined;
  readonly scheduledFor: string | null;
}

export interface MeetingRoomRow {
  id: string;
  channel_id: string | null;
  linked_chat_channel_id: string | null;
  title: string;
  description: string | null;
  mode: string;
  join_policy: string;
  capabilities: Partial<Record<RoomCapability, unknown>> | null;
  waiting_room_enabled: boolean | null;
  audience_mode: boolean | null;
  max_participants: number | null;
  moderation_policy: Partial<Record<ModerationRule, unknown>> | null;
  active_session_count: number | null;
  has_waiting?: boolean;
  scheduled_for?: string | null;
}

export const longestTitle = 120;
export const longestDescription = 2000;
export const fewestParticipants = 2;
export const mostParticipants = 1000;
const usualParticipants = 50;

const oneOf = <Word extends string>(words: readonly Word[], word: string, otherwise: Word): Word =>
  words.includes(word as Word) ? (word as Word) : otherwise;

/** Only what is said outright counts: a missing flag is as the mode has it. */
function readFlags<Flag extends string>(
  stored: Partial<Record<Flag, unknown>> | null,
  usual: Readonly<Record<Flag, boolean>>,
): Record<Flag, boolean> {
  const read = (flag: Flag) => (typeof stored?.[flag] === 'boolean' ? stored[flag] : usual[flag]);
  return Object.fromEntries(keysOf(usual).map(flag => [flag, read(flag)])) as Record<Flag, boolean>;
}

const capabilitiesIn = (mode: RoomMode) => ({
  canPublishAudio: true,
  canPublishVideo: mode !== 'voice',
  canShareScreen: mode !== 'voice',
  canSendChat: true,
  canReact: true,
  canRaiseHand: true,
});
const moderationIn = (mode: RoomMode) => ({
  allowParticipantMute: false,
  allowParticipantRemove: false,
  raiseHandRequired: mode === 'stage',
});

export function mapMeetingRoomRow(row: MeetingRoomRow): CommunityMeetingRoom {
  const mode = oneOf(['voice', 'stage'], row.mode, 'meeting' as RoomMode);
  return {
    id: row.id,
    channelId: row.channel_id,
    linkedChatChannelId: row.linked_chat_channel_id,
    title: row.title,
    description: row.description ?? '',
    mode,
    joinPolicy: oneOf(['open', 'invite_only', 'approval_required'], row.join_policy, 'members' as JoinPolicy),
    capabilities: readFlags(row.capabilities, capabilitiesIn(mode)),
    waitingRoomEnabled: row.waiting_room_enabled ?? false,
    audienceMode: row.audience_mode ?? mode === 'stage',
    maxParticipants: row.max_participants ?? usualParticipants,
    moderationPolicy: readFlags(row.moderation_policy, moderationIn(mode)),
    activeSessionCount: row.active_session_count ?? 0,
    hasWaiting: row.has_waiting,
    scheduledFor: row.scheduled_for ?? null,
  };
}

export function defaultMeetingRoomDraft(community: Pick<WorkspaceCommunity, 'categories'>): MeetingRoomDraft {
  return {
    title: '',
    description: '',
    mode: 'voice',
    categoryId: community.categories.find(isStoredCategory)?.id ?? null,
    linkedChatChannelId: listWorkspaceChannels(community).find(({ type }) => type === 'text')?.id ?? null,
    joinPolicy: 'members',
    capabilities: capabilitiesIn('voice'),
    waitingRoomEnabled: false,
    audienceMode: false,
    maxParticipants: usualParticipants,
    moderationPolicy: moderationIn('voice'),
  };
}

/** What another kind of room brings with it. */
export function changeMode(draft: MeetingRoomDraft, mode: RoomMode): MeetingRoomDraft {
  const { canPublishVideo, canShareScreen } = capabilitiesIn(mode);
  return {
    ...draft,
    mode,
    audienceMode: mode === 'stage',
    waitingRoomEnabled: draft.waitingRoomEnabled || mode === 'stage',
    capabilities: { ...draft.capabilities, canPublishVideo, canShareScreen },
    moderationPolicy: { ...draft.moderationPolicy, raiseHandRequired: mode === 'stage' },
  };
}

export type DraftFault = 'ROOM_NAME_REQUIRED' | 'ROOM_TEXT_TOO_LONG' | 'ROOM_LIMIT_INVALID' | 'ROOM_AUDIENCE_INVALID';

export function validateMeetingRoomDraft(draft: MeetingRoomDraft): DraftFault | undefined {
  const { mode, audienceMode, maxParticipants } = draft;
  const title = draft.title.trim();
  if (!title) return 'ROOM_NAME_REQUIRED';
  if (title.length > longestTitle || draft.description.length > longestDescription) return 'ROOM_TEXT_TOO_LONG';
  const isPossible = maxParticipants >= fewestParticipants && maxParticipants <= mostParticipants;
  if (!Number.isInteger(maxParticipants) || !isPossible) return 'ROOM_LIMIT_INVALID';
  return audienceMode && mode !== 'stage' ? 'ROOM_AUDIENCE_INVALID' : undefined;
}
