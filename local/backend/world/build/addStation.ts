import type { Services } from '../../core/module.ts';
import { radio_sessions } from '../../modules/audio/audio.ts';
import { radio_session_reactions } from '../../modules/audio/listenerChat.ts';
import {
  keepRadioSettings,
  radio_announcements,
  radio_community_settings,
  radio_program_hosts,
  radio_program_schedules,
  radio_programs,
} from '../../modules/audio/radioStation.ts';
import { stationAddress } from '../../modules/audio/stationSound.ts';
import { messages } from '../../modules/chat/messages.ts';
import { hoursFromNow } from '../hoursFromNow.ts';
import { idOf } from '../people.ts';
import { stations } from '../radio.ts';
import { steadyId } from '../steadyId.ts';
import type { Picture } from './paint.ts';

/** A station that sends, for its community. */
export function addStation(services: Services, key: string, photos: ReadonlyMap<string, Picture>): void {
  const { db, storage } = services;
  const community_id = steadyId(`community ${key}`);
  const plan = stations[key]!;
  const { timeZone: timezone } = plan;
  keepRadioSettings(db, community_id, { scheduleTimezone: timezone });
  for (const { title, notes: description, by, weekdays, at } of plan.shows) {
    const program_id = steadyId(`show ${title}`);
    const user_id = idOf(by);
    db(radio_programs).insert({ id: program_id, community_id, title, description, host_user_id: user_id });
    db(radio_program_hosts).insert({ program_id, user_id });
    for (const weekday of weekdays) {
      const slot = { weekday, starts_at_local: at, duration_minutes: 60, timezone };
      db(radio_program_schedules).insert({ program_id, community_id, ...slot });
    }
  }
  for (const { title, notes, by, cover, show, inHours } of plan.broadcasts) {
    const id = steadyId(`broadcast ${title}`);
    const cover_storage_path = `communities/${community_id}/radio/${id}/covers/first.webp`;
    storage.put('audio-covers', cover_storage_path, photos.get(cover)!.content, 'image/webp');
    const starts_at = hoursFromNow(inHours);
    db(radio_sessions).insert({
      id,
      community_id,
      host_user_id: idOf(by),
      title,
      description: notes,
      cover_storage_path,
      starts_at,
      created_at: hoursFromNow(-6 - Math.abs(inHours)),
      ...(show && { program_id: steadyId(`show ${show}`) }),
      ...(inHours < 0 && { status: 'live', actual_started_at: starts_at, stream_url: stationAddress(services) }),
    });
  }
  const { listener_chat_channel_id: channel_id } = db(radio_community_settings).need(community_id);
  for (const [index, [person, minutesAgo, body]] of plan.chat.entries()) {
    const line = { author_id: idOf(person), body, sequence: index + 1, created_at: hoursFromNow(-minutesAgo / 60) };
    db(messages).insert({ community_id, channel_id: channel_id!, ...line });
  }
  for (const { id: radio_session_id } of db(radio_sessions).where({ community_id, status: 'live' })) {
    for (const [emoji, ...by] of plan.reactions) {
      for (const person of by) db(radio_session_reactions).insert({ radio_session_id, user_id: idOf(person), emoji });
    }
  }
  for (const [person, hoursAgo, body] of plan.announcements) {
    db(radio_announcements).insert({
      community_id,
      author_id: idOf(person),
      body,
      published_at: hoursFromNow(-hoursAgo),
    });
  }
}
