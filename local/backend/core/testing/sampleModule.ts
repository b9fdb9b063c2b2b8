import { agreedHere, beyond, beyondAs } from '../beyond.ts';
import { bucket, fn, onNewUser, rpc, seed, topic } from '../module.ts';
import { fail, id, int, json, now, table, text, time, uuid } from '../schema.ts';

export const people = table(
  { id: uuid.pk.refs('auth.users', 'cascade'), name: text },
  { read: () => true, update: (person, who) => person.id === who.uid },
);
export const rooms = table(
  { id, name: text, pinned_note_id: uuid.null.refs('notes', 'set null') },
  { read: () => true },
);
export const guests = table({
  room_id: uuid.pk.refs('rooms', 'cascade'),
  person_id: uuid.pk.refs('people', 'cascade'),
});
export const notes = table(
  {
    id,
    room_id: uuid.refs('rooms', 'cascade'),
    author_id: uuid.refs('people'),
    body: text,
    key: text.null,
    stars: int.default(0),
    created_at: now,
    hidden_at: time.null,
    mood: text.null.beyond,
    tone: text.null.beyondAs('loud', /^very /),
  },
  {
    unique: [['author_id', 'key']],
    read: (note, who, db) => db(guests).has({ room_id: note.room_id, person_id: who.uid ?? '' }),
    insert: (note, who, db) =>
      note.author_id === who.uid && db(guests).has({ room_id: note.room_id, person_id: who.uid }),
    update: (note, who) => note.author_id === who.uid,
    delete: (note, who) => note.author_id === who.uid,
  },
);

export const newPerson = onNewUser(({ db }, { id, email }) => {
  db(people).insert({ id, name: email.split('@')[0]! });
});

export const cheers = beyond(table({ id, note_id: uuid.refs('notes', 'cascade') }, { read: () => true }));

export const star_note = rpc({ target_note_id: uuid, by: int.default(1).beyond }, ({ db, me }, args) => {
  const note = db(notes).get(args.target_note_id) ?? fail('NOTE_NOT_FOUND');
  const [starred] = db(notes).update({ id: note.id }, { stars: note.stars + args.by });
  if (note.author_id === me) fail('OWN_NOTE', '42501');
  return starred?.stars;
});
export const read_note = rpc({ target_note_id: uuid }, ({ db }, args) => db(notes).get(args.target_note_id));
export const list_people = rpc({}, ({ db }) => db(people).where());
export const cheer = rpc({ note_id: uuid }, ({ db }, { note_id }) => db(cheers).insert({ note_id }));
export const count_cheers = beyond(rpc({}, ({ db }) => db(cheers).size));
export const list_rooms = rpc({ order: text.default('name').beyondAs('age') }, ({ db }) => [
  ...db(rooms)
    .where()
    .map(({ id, name }) => ({ name, ...beyond({ note_count: db(notes).where({ room_id: id }).length }) })),
  beyond({ name: 'Garden' }),
]);
export const look_outside = rpc({}, () => ({
  ...beyondAs({ weather: 'sunny', signs: ['wind', 'birds'] }, 'sunny', 'birds'),
}));

export const shout = fn<{ text: string }>('shout', ({ me }, { text }) =>
  text ? { text: text.toUpperCase(), by: me } : fail('NOTHING_TO_SAY'),
);

/** Echoes what it was told, so that tests see what arrives. */
const told = { by: true, tone: ['angry'], more: { loud: true } } as const;
export const tell = rpc({ words: json<object>().beyondIn(told) }, (_, { words }) => words);
export const hum = fn('hum', (_, body) => body, { beyondIn: told });

export const read_mood = rpc({ target_note_id: uuid }, ({ db }, args) =>
  agreedHere(db(notes).need(args.target_note_id), 'mood'),
);
export const hum_note = rpc({ target_note_id: uuid }, ({ db }, { target_note_id: id }) =>
  db(notes).update({ id }, { body: 'Hm', ...beyond({ tone: 'soft' }) }),
);
export const tear_note = rpc({ seen_stars: int }, (_, { seen_stars }) =>
  seen_stars ? fail('VERSION_CONFLICT', '40001') : fail('VERSION_CONFLICT', '40001', { isBeyond: true }),
);

export const whisper = beyond(fn('whisper', () => 'psst'));

export const pictures = bucket('pictures', {
  types: ['image/*'],
  maxBytes: 1000,
  read: (_, who) => who.uid !== null,
  write: (path, who) => path.startsWith(`${who.uid}/`),
});
export const allow_picture = rpc({ path: text }, ({ storage }, { path }) => storage.allowUpload('pictures', path));
export const roomTopic = topic('presence:room:', (room_id, who, db) =>
  db(guests).has({ room_id, person_id: who.uid ?? '' }),
);

export const ada = 'aaaaaaaa-0000-4000-8000-000000000001';
export const ben = 'aaaaaaaa-0000-4000-8000-000000000002';
export const authenticatorSecret = 'JBSWY3DPEHPK3PXP';
export const kitchen = 'cccccccc-0000-4000-8000-000000000001';
export const greeting = 'dddddddd-0000-4000-8000-000000000001';

export const sampleData = seed(({ db, auth }) => {
  db(notes).insert({ id: greeting, room_id: kitchen, author_id: ada, body: 'Hello Ben', key: 'first' });
  db(rooms).insert({ id: kitchen, name: 'Kitchen', pinned_note_id: greeting });
  auth.create({ id: ada, email: 'ada@example.test', password: 'correct horse' });
  auth.create({ id: ben, email: 'ben@example.test', password: 'correct horse' });
  auth.create({ email: 'cleo@example.test', password: 'correct horse', authenticatorSecret });
  for (const person_id of [ada, ben]) db(guests).insert({ room_id: kitchen, person_id });
});
