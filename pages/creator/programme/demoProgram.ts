/*
 * Fixed answers for the reading calls of the program service, each a success. They fit together as
 * one person: a creator who can broadcast, with one approved application.
 */
import type { PublisherProgramService } from './publisherProgramService.ts';

/**
 * Picking by name has the answers checked against the service and leaves out submitApplication.
 */
type Reads = 'getEligibility' | 'getProgramState' | 'listOwnApplications' | 'canStartLiveStream';

/** Whoever tries the application without a backend is in the program already. */
export const demoProgram: Pick<PublisherProgramService, Reads> = {
  // The page goes by eligible and doesn't work it out from the paths, so 164 of 100 followers
  // still bring no form here.
  getEligibility: async () => ({
    ok: true,
    data: {
      eligible: false,
      communityName: null,
      hasLiveBan: false,
      isAccountActive: true,
      evaluatedAt: null,
      followers: { reached: 164, required: 100, isMet: true },
      members: { reached: 38, required: 50, isMet: false },
    },
  }),
  // canBroadcast alone makes this a 'member', because findStage returns before it looks at the
  // standing.
  getProgramState: async () => ({
    ok: true,
    data: {
      canBroadcast: true,
      standing: 'approved_active',
      badgeType: 'creator',
      reason: null,
      accountKind: 'creator',
      profileStatus: 'active',
    },
  }),
  // Without submittedAt the row shows the kind of application and no day.
  listOwnApplications: async () => ({
    ok: true,
    data: [
      {
        shortBio: '',
        companyName: null,
        submittedAt: null,
        id: 'demo-application',
        applicationType: 'creator',
        displayPublisherName: 'Corvela',
        status: 'approved',
      },
    ],
  }),
  canStartLiveStream: async () => ({
    ok: true,
    data: {
      allowed: true,
      accountActive: true,
      hasActiveBadge: true,
      hasLiveBan: false,
      hasApprovedApplication: true,
      profileActive: true,
    },
  }),
};
