import { fromWallTime, toWallTime } from '#core/values/zonedTime.ts';
import type { Services } from '../../core/module.ts';
import { messages } from '../../modules/chat/messages.ts';
import { community_members } from '../../modules/communities/communities.ts';
import { giveEventAddress } from '../../modules/communities/eventAddresses.ts';
import { community_event_reminders } from '../../modules/communities/eventReminders.ts';
import { event_shares } from '../../modules/communities/eventSharing.ts';
import {
  community_event_rsvps,
  community_events,
  event_comments,
  event_invitations,
} from '../../modules/communities/events.ts';
import { type EventPlan, events } from '../events.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf, people } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import type { Picture } from './paint.ts';

const hour = 3_600_000;

export function addEvents(services: Services, photos: Map<string, Picture>): void {
  for (const plan of events) addEvent(services, plan, photos.get(plan.picture ?? ''));
}

function addEvent({ db, storage }: Services, plan: EventPlan, picture: Picture | undefined): void {
  const created_by = idOf(plan.by);
  const community_id = plan.community ? steadyId(`community ${plan.community}`) : null;
  const cover_image = picture ? `${created_by}/${steadyId(`cover ${plan.title}`)}.webp` : null;
  if (cover_image && picture) storage.put('event-covers', cover_image, picture.content, 'image/webp');
  const event = db(community_events).insert({
    ...timesOf(plan),
    community_id,
    created_by,
    cover_image,
    title: plan.title,
    description: plan.about,
    event_type: plan.type,
    status: plan.status ?? (plan.on === undefined ? 'live' : 'published'),
    cancelled_at: plan.status === 'cancelled' ? hoursFromNow(-20) : null,
    visibility: plan.visibility ?? 'public',
    location_type: plan.place ? 'physical' : plan.online ? 'external' : 'none',
    location_data: plan.place ? { venueName: plan.place } : {},
    external_meeting_url: plan.online,
    capacity: plan.room,
    approval_required: plan.asks !== undefined,
    featured_until: plan.isFeatured ? hoursFromNow(24 * 30) : null,
    created_at: hoursFromNow(-24 * 9),
  });
  const event_id = event.id;
  giveEventAddress(db, event);

  const known = new Set(people.map(({ id }) => id));
  const others = db(community_members)
    .where({ community_id: community_id ?? '' })
    .map(member => member.user_id)
    .filter(id => !known.has(id));
  const coming = [...(plan.going ?? []).map(idOf), ...others.slice(0, plan.others ?? 0)];
  for (const user_id of coming) db(community_event_rsvps).insert({ event_id, user_id, status: 'going' });
  for (const person of plan.asks ?? []) {
    db(community_event_rsvps).insert({ event_id, user_id: idOf(person), status: 'pending_approval' });
  }
  for (const [place, person] of (plan.waiting ?? []).entries()) {
    const waiting = { status: 'waitlisted', waitlist_position: place + 1 } as const;
    db(community_event_rsvps).insert({ event_id, user_id: idOf(person), ...waiting });
  }
  for (const person of plan.invited ?? []) {
    const status = plan.going?.includes(person) ? 'accepted' : 'pending';
    const invitation = { event_id, user_id: idOf(person), invited_by: created_by, status } as const;
    db(event_invitations).insert({ ...invitation, expires_at: event.starts_at });
  }
  for (const person of plan.reminded ?? []) {
    const remind_at = new Date(Date.parse(event.starts_at) - hour / 4).toISOString();
    db(community_event_reminders).insert({ event_id, user_id: idOf(person), minutes_before: 15, remind_at });
  }
  for (const [index, [person, content]] of (plan.comments ?? []).entries()) {
    const created_at = hoursFromNow((index - 9) / 5);
    db(event_comments).insert({ event_id, user_id: idOf(person), content, created_at });
  }
  const { sharedIn } = plan;
  const message = sharedIn && db(messages).find(({ body }) => body.startsWith(sharedIn));
  if (message) db(event_shares).insert({ message_id: message.id, event_id });
}

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

function timesOf({ by, on, from = '12:00', to }: EventPlan) {
  const id = idOf(by);
  const timezone = people.find(person => person.id === id)!.timezone;
  if (on === undefined) return { timezone, starts_at: hoursFromNow(-1), ends_at: hoursFromNow(2) };
  const { year, month, day } = toWallTime(new Date(), timezone);
  const today = new Date(Date.UTC(year, month - 1, day));
  const days = typeof on === 'number' ? on : ((weekdays.indexOf(on) - today.getUTCDay() + 6) % 7) + 1;
  const date = new Date(today.getTime() + days * 24 * hour);
  const at = (time: string) => {
    const [clockHour = 0, minute = 0] = time.split(':').map(Number);
    const wall = { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
    return fromWallTime({ ...wall, hour: clockHour, minute }, timezone).toISOString();
  };
  return { timezone, starts_at: at(from), ends_at: to ? at(to) : null };
}
