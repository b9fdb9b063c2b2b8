import { eventCountdownStatus } from '#communities/events/eventCountdownStatus.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { type CommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import type { RadioStationSnapshot } from '../radioCommunityService.ts';
import type { RadioSection } from './radioPlace.ts';

/** What the parts of a radio community's screen know of it. */
export interface Station {
  readonly community: WorkspaceCommunity;
  readonly access: CommunityAccess;
  /** Whether the person may go on air there. */
  readonly isHost: boolean;
  /** Whether the person may plan new broadcasts. */
  readonly mayPlan: boolean;
  /** Whether the person may know what comes. */
  readonly seesSchedule: boolean;
  /** The latest first. */
  readonly broadcasts: Loaded<readonly RadioSession[]>;
  readonly about: Loaded<RadioStationSnapshot>;
  /** Where its listeners talk. Undefined where they can't, or this person may not. */
  readonly chat: WorkspaceChannel | undefined;
  /** What the owner calls one of its parts, if that isn't the usual name. */
  nameOf(section: RadioSection): string | undefined;
}

export const mayHost = (access: CommunityAccess): boolean => hasCommunityPermission(access, 'hostRadio');

/** Some owners plan all broadcasts themselves, and take other hosts into their team. */
export const mayPlanBroadcasts = (
  { typeSettings }: Pick<WorkspaceCommunity, 'typeSettings'>,
  access: CommunityAccess,
): boolean =>
  access.isOwner || (mayHost(access) && !(typeSettings?.kind === 'radio' && typeSettings.defaultHostRole === 'owner'));

/** Some stations tell only their members what comes. */
export const maySeeSchedule = (
  { typeSettings }: Pick<WorkspaceCommunity, 'typeSettings'>,
  { isMember }: Pick<CommunityAccess, 'isMember'>,
): boolean => isMember || typeSettings?.kind !== 'radio' || typeSettings.scheduleVisibility === 'public';

export const isLive = ({ status }: Pick<RadioSession, 'status'>): boolean => status === 'live';

/** Until it is on the air, hosts can still change a broadcast. */
export const isPlanned = ({ status }: Pick<RadioSession, 'status'>): boolean =>
  status === 'draft' || status === 'scheduled';

export const isOver = ({ status }: Pick<RadioSession, 'status'>): boolean =>
  status === 'ended' || status === 'cancelled';

/** Its time went by, and nobody has taken it on the air. It stays planned until a host calls it off. */
const isMissed = ({ startsAt, scheduledEndAt }: RadioSession): boolean =>
  eventCountdownStatus(startsAt, scheduledEndAt)?.kind === 'ended';

/** What comes, the next first. */
export const listPlanned = (all: readonly RadioSession[], withMissed = false): readonly RadioSession[] =>
  all
    .filter(one => isPlanned(one) && (withMissed || !isMissed(one)))
    .sort((one, other) => Date.parse(one.startsAt) - Date.parse(other.startsAt));
