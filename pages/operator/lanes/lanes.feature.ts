/*
 * Enters six desks in the `operatorDesks` slot, one for each lane. Names, groups and icons are
 * there from the start, while services, panels and readers sit behind `import()` inside functions,
 * so their code is fetched when one of these is called. `desk` fills in what the desks have in
 * common, and each entry adds what differs. Admission goes through the same `reviewLanes` for all
 * of them.
 */
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { type OperatorDesk, operatorDesks } from '../center/operatorDesks.ts';
import type { LaneName } from './laneRecords.ts';

const admit: OperatorDesk['admit'] = async () => (await import('./reviewLanes.ts')).reviewLanes.admitRootReviewQueues();

/**
 * Four desks send through this. Appeals bring a sender of their own, and payouts have none, as
 * nothing can be decided there.
 */
const loadSend = async () => (await import('./reviewLanes.ts')).sendLaneDecision;

/**
 * The key serves as lane name and as part of the text key: `appeals` gets its label from
 * `desk.appeals` in `operations`, so a new lane needs such a text as well. The label is a
 * function, so that it can be written in whichever language is asked for.
 */
const desk = (
  key: LaneName,
  rest: Pick<OperatorDesk, 'group' | 'icon' | 'load' | 'loadSend' | 'readWaiting'>,
): OperatorDesk => ({
  namespace: 'reviewQueues',
  key,
  admit,
  ...rest,
  label: locale => createTranslator('operations', locale)(`desk.${key}`),
});

export const feature: Feature = {
  name: 'reviewLanes',
  adds: [
    add(
      operatorDesks,
      10,
      desk('appeals', {
        group: 'moderation',
        icon: 'raisedHand',
        readWaiting: async () => (await import('./parts/readWaitingRows.ts')).readWaitingAppeals(),
        load: async () => (await import('./appeals/AppealsDesk.tsx')).AppealsDesk,
        loadSend: async () => (await import('./appeals/sendAppealAnswer.ts')).sendAppealAnswer,
      }),
    ),
    add(
      operatorDesks,
      50,
      desk('communityQuarantine', {
        group: 'moderation',
        icon: 'ban',
        readWaiting: async () => (await import('./parts/readWaitingRows.ts')).readWaitingRows('communityQuarantine'),
        load: async () => (await import('./parts/ReviewLanePanel.tsx')).QuarantineDesk,
        loadSend,
      }),
    ),
    add(
      operatorDesks,
      60,
      desk('supportNotes', {
        group: 'moderation',
        icon: 'heart',
        readWaiting: async () => (await import('./parts/readWaitingRows.ts')).readWaitingRows('supportNotes'),
        load: async () => (await import('./parts/ReviewLanePanel.tsx')).SupportNotesDesk,
        loadSend,
      }),
    ),
    add(
      operatorDesks,
      20,
      desk('campaignReviews', {
        group: 'business',
        icon: 'megaphone',
        readWaiting: async () => (await import('./parts/readWaitingRows.ts')).readWaitingRows('campaignReviews'),
        load: async () => (await import('./parts/ReviewLanePanel.tsx')).CampaignsDesk,
        loadSend,
      }),
    ),
    add(
      operatorDesks,
      40,
      desk('businessApplications', {
        group: 'business',
        icon: 'userPlus',
        readWaiting: async () => (await import('./parts/readWaitingRows.ts')).readWaitingRows('businessApplications'),
        load: async () => (await import('./parts/ReviewLanePanel.tsx')).BusinessApplicationsDesk,
        loadSend,
      }),
    ),
    add(
      operatorDesks,
      40,
      desk('publisherPayouts', {
        group: 'finance',
        icon: 'wallet',
        load: async () => (await import('./parts/PayoutsDesk.tsx')).PayoutsDesk,
      }),
    ),
  ],
};
