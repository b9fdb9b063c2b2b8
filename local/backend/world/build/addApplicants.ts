import { hash } from 'node:crypto';
import type { Database } from '../../core/database.ts';
import type { Services } from '../../core/module.ts';
import { publisher_applications } from '../../modules/creator/publisherProgram.ts';
import { program_challenges } from '../../modules/operator/programAccounts.ts';
import {
  type Economics,
  type ProgramApplication,
  type ProgramContent,
  program_applications,
  program_snapshots,
} from '../../modules/operator/programApplications.ts';
import { program_offers } from '../../modules/operator/programNegotiation.ts';
import { nameOf } from '../../modules/people/profiles.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf, type PersonName } from '../people.ts';
import { strangerAt } from '../strangers.ts';

const creators: readonly {
  who: PersonName | number;
  hoursAgo: number;
  shows: string;
  company?: string;
  answer?: readonly ['additional_information_required' | 'rejected', reason: string];
}[] = [
  { who: 'lena', hoursAgo: 70, shows: 'How a bicycle becomes one again: repairs on Thursdays, questions welcome.' },
  { who: 'samir', hoursAgo: 26, shows: 'Oud lessons for people who have never held one.' },
  { who: 7, hoursAgo: 9, shows: 'Chess puzzles over breakfast, every weekday at eight.' },
  { who: 23, hoursAgo: 2, shows: 'Concerts from our courtyard, four a month.', company: 'Hofmusik e. V.' },
  {
    who: 31,
    hoursAgo: 120,
    shows: 'I’d like to stream games.',
    answer: ['additional_information_required', 'Which games, and how often?'],
  },
  {
    who: 44,
    hoursAgo: 300,
    shows: 'Films that I have on my computer.',
    answer: ['rejected', 'Please show only what’s yours.'],
  },
];

const instagram = (name: string) =>
  ({ platform: 'instagram', handle: `@${name}`, canonicalUrl: `https://www.instagram.com/${name}/` }) as const;

const offer = (
  amountMinor: number,
  currency: Economics['price']['currency'],
  scope: string,
  unit: Economics['unit'],
  quantity: number,
): Economics => ({
  price: { amountMinor, currency },
  scope,
  unit,
  quantity,
  servicePeriod: { startAt: hoursFromNow(240), endAt: hoursFromNow(960) },
  pricingDescription: 'Everything included.',
});

const partners: readonly {
  who: PersonName | number;
  hoursAgo: number;
  kind: ProgramApplication['program_kind'];
  status?: ProgramApplication['status'];
  content: ProgramContent;
}[] = [
  {
    who: 'yusuf',
    hoursAgo: 50,
    kind: 'partner',
    content: {
      displayName: 'Demir Coffee',
      introduction: 'A small roastery in Kadıköy. We’d like to brew for your meet-ups and tell people about it.',
      socialProfiles: [instagram('demircoffee')],
      initialOffer: offer(1_250_000, 'TRY', 'Three videos about roasting', 'video', 3),
    },
  },
  {
    who: 'oskar',
    hoursAgo: 18,
    kind: 'ambassador',
    status: 'under_review',
    content: {
      displayName: 'Oskar outdoors',
      introduction: 'I lead hikes around Göteborg and would love to bring the groups together here.',
      socialProfiles: [],
    },
  },
  {
    who: 12,
    hoursAgo: 90,
    kind: 'advertiser',
    status: 'negotiating',
    content: {
      displayName: 'Nordlicht Lamps',
      introduction: 'Lamps for people who are up late. We’d like to be seen in the evenings.',
      socialProfiles: [],
    },
  },
  {
    who: 18,
    hoursAgo: 200,
    kind: 'partner',
    status: 'identity_verification',
    content: {
      displayName: 'Pedal & Post',
      introduction: 'We deliver by bicycle, and film the nicest ways through town.',
      socialProfiles: [instagram('pedalandpost')],
      initialOffer: offer(48_000, 'EUR', 'Four rides through four towns', 'video', 4),
    },
  },
  {
    who: 27,
    hoursAgo: 320,
    kind: 'ambassador',
    status: 'contract_review',
    content: {
      displayName: 'Quiet Reading Club',
      introduction: 'We read together without a word, on Sundays, and would like to do that here.',
      socialProfiles: [instagram('quietreading')],
      initialOffer: offer(15_000, 'EUR', 'One silent hour on each Sunday', 'hour', 8),
    },
  },
];

const find = (who: PersonName | number) => (typeof who === 'number' ? strangerAt(who).id : idOf(who));

/** Who would like to go live for everybody or to work with the service, for the operators to decide. */
export function addApplicants({ db }: Services): void {
  for (const { who, hoursAgo, shows: short_bio, company, answer: [status, decision_reason] = [] } of creators) {
    const user_id = find(who);
    db(publisher_applications).insert({
      user_id,
      short_bio,
      submitted_at: hoursFromNow(-hoursAgo),
      company_name: company ?? null,
      application_type: company ? 'publisher' : 'creator',
      display_publisher_name: company ?? nameOf(db, user_id),
      ...(status && { status, decision_reason: decision_reason ?? null }),
    });
  }
  for (const { who, hoursAgo, kind: program_kind, status = 'submitted', content } of partners) {
    const created_at = hoursFromNow(-hoursAgo);
    const times = { created_at, updated_at: created_at };
    const { id } = db(program_applications).insert({ user_id: find(who), program_kind, status, ...times });
    db(program_snapshots).insert({ application_id: id, content, created_at });
    if (status === 'identity_verification' || status === 'contract_review') agree(db, id, content);
  }
}

/** Both have accepted what the applicant proposed, and the account has been named. */
function agree(db: Database, application_id: string, { initialOffer, socialProfiles }: ProgramContent): void {
  const accepted = hoursFromNow(-30);
  db(program_offers).insert({
    application_id,
    version: 1,
    proposed_by: 'zuvan',
    digest: hash('sha256', application_id),
    content: { ...initialOffer!, validUntil: hoursFromNow(200) },
    created_at: hoursFromNow(-60),
    applicant_accepted_at: accepted,
    zuvan_accepted_at: accepted,
  });
  db(program_challenges).insert({
    application_id,
    account: socialProfiles[0]!.handle,
    nonce_digest: hash('sha256', application_id),
    expires_at: hoursFromNow(20),
  });
}
