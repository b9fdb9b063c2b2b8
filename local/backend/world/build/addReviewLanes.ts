import type { Services } from '../../core/module.ts';
import { shadow_moderation_observations } from '../../modules/account/moderationCases.ts';
import { moderation_decisions } from '../../modules/account/moderationDecisions.ts';
import { business_applications } from '../../modules/creator/applications.ts';
import { publisher_payouts } from '../../modules/operator/lanes/publisherPayoutsLane.ts';
import { hoursAgo } from '../hoursFromNow.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';

/** What waits for operators who decide about people, businesses and money. */
export function addReviewLanes({ db }: Services): void {
  const repairCafe = steadyId('community repairCafe');
  for (const [stranger, action, reason, objection, hours] of [
    [150, 'ban', 'Sells toasters to people who mend toasters', 'I gave away three toasters. I never sold one.', 21],
    [120, 'timeout', 'Shouted at the coffee machine', 'The machine shouted first.', 7],
  ] as const) {
    const decided = {
      community_id: repairCafe,
      place: 'Lindenau Repair Café',
      user_id: strangerAt(stranger).id,
      action,
      reason,
    };
    const heard = { appeal_status: 'open', objection, updated_at: hoursAgo(hours) } as const;
    db(moderation_decisions).insert({ ...decided, ...heard, created_at: hoursAgo(hours + 30) });
  }
  for (const [stranger, excerpt, score, hours, appeal_reason] of [
    [31, 'That solder joint is a crime and you belong in jail for it.', 0.71, 4, null],
    [64, 'Click here for free ferry tickets, only five left!!!', 0.94, 30, null],
    [88, 'I could kill for one of Deniz’s almond croissants.', 0.83, 52, 'It was about pastry. Ask Deniz.'],
  ] as const) {
    db(shadow_moderation_observations).insert({
      author_id: strangerAt(stranger).id,
      excerpt,
      flags: [{ score }],
      created_at: hoursAgo(hours),
      ...(appeal_reason && { review_status: 'confirmed', appeal_status: 'open', appeal_reason }),
    });
  }
  for (const [user_id, company_name, status, hours, about, documents_reviewed] of [
    [
      idOf('elif'),
      'Atölye Işık',
      'under_review',
      60,
      'Lamps made of what others throw away. Two of us, one kiln.',
      true,
    ],
    [idOf('yusuf'), 'Yusuf & Daughters', 'submitted', 9, 'Bicycle bells, tuned by hand.', false],
    [idOf('lena'), 'Werkbank Lena', 'requires_information', 130, 'A shared workshop with eleven vices.', true],
  ] as const) {
    const at = { created_at: hoursAgo(hours), updated_at: hoursAgo(hours) };
    db(business_applications).insert({ user_id, company_name, status, about, documents_reviewed, ...at });
  }
  for (const [who, amount_minor, status, hours] of [
    ['noor', 184_050, 'requested', 12],
    ['sofia', 92_500, 'review_required', 40],
    ['oskar', 41_000, 'paid', 700],
  ] as const) {
    db(publisher_payouts).insert({ user_id: idOf(who), amount_minor, status, updated_at: hoursAgo(hours) });
  }
}
