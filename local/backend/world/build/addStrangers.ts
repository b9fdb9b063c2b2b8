import type { Services } from '../../core/module.ts';
import { profiles } from '../../modules/people/profiles.ts';
import { agreement } from '../../modules/people/termsAcceptance.ts';
import { drawPortrait } from '../art/portrait.ts';
import { portraitCount, strangerAt, strangerLook } from '../strangers.ts';
import { paint } from './paint.ts';

/** Their accounts have no password: nobody signs in as one of them. */
export async function addStrangers({ db, auth, storage }: Services, count: number): Promise<void> {
  const portraits = Array.from({ length: portraitCount }, (_, index) =>
    paint(drawPortrait(strangerLook(index)), 128, 128),
  );
  for (const [index, { content }] of (await Promise.all(portraits)).entries()) {
    storage.put('avatars', `strangers/${index}.webp`, content, 'image/webp');
  }
  for (let number = 0; number < count; number++) {
    const { id, name, handle, portrait, home, tags } = strangerAt(number);
    auth.create({ id, email: `${handle}@corvela.test`, data: { username: handle, display_name: name, ...agreement } });
    const { location, timezone, language: preferred_language } = home;
    const avatar_url = portrait === undefined ? null : storage.publicUrl('avatars', `strangers/${portrait}.webp`);
    const about = { bio: `Here for ${tags.join(' and ')}.`, location, timezone, preferred_language, tags: [...tags] };
    db(profiles).update({ id }, { ...about, avatar_url });
  }
}
