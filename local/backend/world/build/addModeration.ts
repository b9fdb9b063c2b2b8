/*
 * Fills one community with reports, restrictions, a log and voice sessions, and another with
 * requests to join. Most rows are inserted directly with times counted from now; the requests go
 * through the real procedure and are moved back in time afterwards. The steps share the id of the
 * community and the ids of three strangers, so that a restriction and its log entries speak of the
 * same person. Reported messages are written into a channel as their reports are made.
 */
import type { Database } from '../../core/database.ts';
import type { Services } from '../../core/module.ts';
import { type Message, messages } from '../../modules/chat/messages.ts';
import { audit_log } from '../../modules/communities/auditLog.ts';
import { voice_channel_sessions } from '../../modules/communities/insights.ts';
import { join_or_request_discovery_community } from '../../modules/communities/joining.ts';
import { community_join_requests } from '../../modules/communities/joinRequests.ts';
import { community_member_restrictions } from '../../modules/communities/memberRestrictions.ts';
import { safety_reports } from '../../modules/communities/reports.ts';
import { notifications } from '../../modules/notifications/notifications.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';
import { asPerson } from './asPerson.ts';

const cafe = steadyId('community repairCafe');
/** Three of the listeners who don't always behave. */
const [loud, salesman, impostor] = [120, 150, 122].map(number => strangerAt(number).id) as [string, string, string];

/** What looks after itself badly: reports, people who wait, and a month of what was done about it. */
export function addModeration(services: Services): void {
  addReports(services);
  addRestrictions(services);
  addLog(services);
  addVoiceEvenings(services);
  addJoinRequests(services);
}

/**
 * One report as planned. The optional fields decide its target: person makes it a user, isPrivate
 * a direct message, and anything else a message. A message is written into the channel only where
 * both author and said are given.
 */
interface Report {
  by: PersonName;
  hoursAgo: number;
  reason: string;
  /** A message, unless it is about a person. */
  person?: string;
  /** Of a message; moderators read it as it was then. */
  said?: string;
  /** Who said it, where it still stands. */
  author?: string;
  /**
   * Besides being the description, this text is the seed of the target id where there is neither a
   * person nor a written message, so two such reports need different texts.
   */
  why: string;
  isPrivate?: boolean;
  status?: 'action_taken';
}

const reports: Report[] = [
  {
    by: 'samir',
    hoursAgo: 1,
    reason: 'harassment',
    author: strangerAt(121).id,
    said: 'If you can’t tell a fuse from a resistor, stay at home with your toaster.',
    why: 'Talks like this to everybody who is new.',
  },
  {
    by: 'noor',
    hoursAgo: 2,
    reason: 'spam',
    author: strangerAt(123).id,
    said: 'SOLAR −80 % ONLY TODAY!!! write me quick quick',
    why: 'No additional details provided.',
  },
  {
    by: 'oskar',
    hoursAgo: 20,
    reason: 'impersonation',
    person: impostor,
    why: 'Says he is Deniz and collects the donation box.',
  },
  { by: 'mira', hoursAgo: 26, reason: 'harassment', why: 'Keeps writing after I asked him to stop.', isPrivate: true },
  {
    by: 'lena',
    hoursAgo: 240,
    reason: 'spam',
    status: 'action_taken',
    said: 'Buy 3 get 1 toaster',
    why: 'The third one this week.',
  },
];

function addReports({ db }: Services): void {
  // Oldest first, so that reported messages receive their sequence numbers in the order of their
  // times: the one from two hours ago comes before the one from an hour ago. toSorted leaves the
  // list itself untouched.
  const inOrder = reports.toSorted((one, other) => other.hoursAgo - one.hoursAgo);
  for (const { by, hoursAgo, reason, person, author, said, why, isPrivate, status } of inOrder) {
    const created_at = hoursFromNow(-hoursAgo);
    // Stays undefined unless both author and text are known. The report about the toasters has a
    // text but no author, so its evidence is kept while no message is written for it.
    const message = author && said && sayAmongSpareParts(db, { author_id: author, body: said, created_at });
    db(safety_reports).insert({
      community_id: cafe,
      reporter_id: idOf(by),
      reason,
      description: why,
      evidence_excerpt: said,
      status,
      conversation_id: isPrivate ? steadyId('a private conversation') : null,
      target_type: person ? 'user' : isPrivate ? 'direct_message' : 'message',
      target_id: person ?? (message || steadyId(`reported ${why}`)),
      created_at,
    });
  }
}

/** Answers the id of the message. */
function sayAmongSpareParts(db: Database, said: Pick<Message, 'author_id' | 'body' | 'created_at'>): string {
  const channel_id = steadyId('channel repairCafe spare-parts');
  // The next number after the highest in the channel: 41 if the last message has 40. The 0 makes
  // an empty channel start at 1, since Math.max without arguments gives -Infinity.
  const sequence =
    Math.max(
      0,
      ...db(messages)
        .where({ channel_id })
        .map(message => message.sequence ?? 0),
    ) + 1;
  const id = steadyId(`message repairCafe reported ${said.body}`);
  return db(messages).insert({ id, community_id: cafe, channel_id, sequence, ...said }).id;
}

/**
 * The timeout began 19 hours ago and ends in 5, so it lasts 24 hours in all. The ban is given no
 * end.
 */
function addRestrictions({ db }: Services): void {
  const by = { community_id: cafe, actor_id: idOf('jonas') };
  db(community_member_restrictions).insert({
    ...by,
    user_id: loud,
    record_type: 'timeout',
    reason: 'Shouted at the coffee machine, then at Lena',
    expires_at: hoursFromNow(5),
    created_at: hoursFromNow(-19),
  });
  db(community_member_restrictions).insert({
    ...by,
    user_id: salesman,
    record_type: 'ban',
    reason: 'Sells toasters to people who mend toasters',
    created_at: hoursFromNow(-238),
  });
}

function addVoiceEvenings({ db }: Services): void {
  // Each evening lasts two hours, so participant_minutes can't exceed peak times 120. The first
  // row has 190 of at most 480 minutes.
  for (const [daysAgo, peak, participant_minutes] of [
    [20, 4, 190],
    [13, 6, 410],
    [6, 5, 345],
    [1, 3, 80],
  ] as const) {
    const time = { started_at: hoursFromNow(-24 * daysAgo), ended_at: hoursFromNow(-24 * daysAgo + 2) };
    const channel_id = steadyId('channel repairCafe Bench');
    db(voice_channel_sessions).insert({ channel_id, peak, participant_minutes, ...time });
  }
}

type Entry = [daysAgo: number, by: PersonName, action: string, target: string, id: string, reason: string];

function addLog({ db }: Services): void {
  // These two helpers fill the target and id slots of an entry at once. As const keeps them pairs;
  // a plain array of strings couldn't be spread into the Entry tuple.
  const channel = (name: string) => ['channel', steadyId(`channel repairCafe ${name}`)] as const;
  const member = (id: string) => ['member', id] as const;
  const entries: Entry[] = [
    [30, 'deniz', 'community_update', 'community', cafe, 'New season, new picture'],
    [28, 'deniz', 'channel_create', ...channel('spare-parts'), 'One place for what is missing'],
    [27, 'deniz', 'role_change', ...member(idOf('lena')), 'Has the keys now'],
    [24, 'jonas', 'invite_create', 'invite', steadyId('flea market'), 'Flea market, the ones with the lamp'],
    [21, 'elif', 'channel_update', ...channel('on-the-bench'), 'The topic asks for a photo now'],
    [17, 'jonas', 'moderation_action', ...member(loud), 'Talked to him about tone'],
    [13, 'deniz', 'channel_create', ...channel('keys-and-cash'), 'Keys, rent and the donation box'],
    [10, 'jonas', 'moderation_action', ...member(salesman), 'Sells toasters to people who mend toasters'],
    [9, 'elif', 'invite_revoke', 'invite', steadyId('old website'), 'The old website is gone'],
    [6, 'deniz', 'role_change', ...member(idOf('elif')), 'Looks after messages with Jonas'],
    [5, 'elif', 'invite_create', 'invite', steadyId('saturday'), 'Saturday’s guests'],
    [2, 'jonas', 'channel_update', ...channel('announcements'), 'Only hosts write here'],
    [1, 'jonas', 'moderation_action', ...member(loud), 'Shouted at the coffee machine, then at Lena'],
  ];
  for (const [days, by, action_type, target_type, target_id, reason] of entries) {
    // Entries fall five hours after a full number of days. The last one, a day back, lands 19
    // hours ago, which is when the timeout it tells of was created.
    const created_at = hoursFromNow(-24 * days + 5);
    db(audit_log).insert({
      community_id: cafe,
      actor_id: idOf(by),
      action_type,
      target_type,
      target_id,
      reason,
      created_at,
    });
  }
}

const singers: [who: PersonName, hoursAgo: number][] = [
  ['mira', 31],
  ['yusuf', 6],
];

function addJoinRequests(services: Services): void {
  const { db } = services;
  const community_id = steadyId('community choir');
  for (const [who, hours] of singers) {
    const user_id = idOf(who);
    // Asking through the procedure, as the person who wants to join, also leads to the
    // notifications that belong to a request. It takes no time as input, so both kinds of rows get
    // theirs afterwards, and the two updates have to follow the call.
    join_or_request_discovery_community.run(asPerson(services, user_id), { target_community_id: community_id });
    const created_at = hoursFromNow(-hours);
    db(community_join_requests).update({ community_id, user_id }, { created_at });
    // Found by community and actor alone, so whatever notification this person has caused in this
    // community gets the same time.
    db(notifications).update({ community_id, actor_id: user_id }, { created_at });
  }
}
