import type { ServiceResult } from '#core/values/serviceResult.ts';
import { nameStatus } from './nameStatus.ts';
import type { PublisherApplication, PublisherEligibility, PublisherProgramState } from './programRecords.ts';
import { type PublisherProgramService, publisherProgramService } from './publisherProgramService.ts';

/** All that one person's page of the program tells. */
export interface OwnProgram {
  readonly eligibility: PublisherEligibility;
  readonly state: PublisherProgramState;
  /** The current one first. */
  readonly applications: readonly PublisherApplication[];
}

type Reads = Pick<PublisherProgramService, 'getEligibility' | 'getProgramState' | 'listOwnApplications'>;

/** Whoever is in the program, or has applied, would be taken for new as long as one of the three is missing. */
export async function readOwnProgram(service: Reads = publisherProgramService): Promise<ServiceResult<OwnProgram>> {
  const [eligibility, state, applications] = await Promise.all([
    service.getEligibility(),
    service.getProgramState(),
    service.listOwnApplications(),
  ]);
  if (!eligibility.ok) return eligibility;
  if (!state.ok) return state;
  if (!applications.ok) return applications;
  return { ok: true, data: { eligibility: eligibility.data, state: state.data, applications: applications.data } };
}

/** What creators have earned stays theirs, also when they may not go live any more. */
export const hasStudio = (state: PublisherProgramState | null): boolean =>
  state !== null && (state.canBroadcast || state.profileStatus !== null);

export type ProgramStage =
  'new' | 'review' | 'action' | 'closed' | 'approved' | 'member' | 'banned' | 'suspended' | 'revoked';

/** Where somebody stands between the first look and going live. */
export function findStage({
  state,
  eligibility,
  applications: [latest] = [],
}: Partial<Omit<OwnProgram, 'state'>> & { readonly state: PublisherProgramState | null }): ProgramStage {
  if (state?.hasLiveBan || eligibility?.hasLiveBan) return 'banned';
  if (state?.canBroadcast) return 'member';
  if (state?.standing === 'suspended' || state?.standing === 'revoked') return state.standing;
  const known = latest?.status ?? state?.standing;
  const status = known && nameStatus(known);
  return !status || status === 'draft' || status === 'unknown' ? 'new' : status;
}
