/*
 * Lists the approved creators with what they show now, what they have taught and what they plan
 * next, and finds the person behind each plan. A creator is either one of the cast, given by name,
 * or a stranger, given by number, and the lookup settles that difference in one place. Stream ids
 * follow from titles, so a plan is enough to name its stream. Times are relative, which keeps a
 * live stream live whenever the world is built.
 */
import { idOf, type PersonName, people } from './people.ts';
import { steadyId } from './steadyId.ts';
import { strangerAt } from './strangers.ts';

/**
 * What a creator can be approved for and what a live stream can be. Planned events use a
 * different, smaller list of their own.
 */
type Category = 'game' | 'chat' | 'education' | 'watch_together' | 'other';

/**
 * Only the person, the bio and the categories are required. Live, helped and next are independent
 * of each other: one creator has all three, another none of them.
 */
export interface CreatorPlan {
  /** Somebody of the cast, or one of the strangers by their number. */
  readonly who: PersonName | number;
  /**
   * A line in the creator's own language, which is mostly that of their streams too.
   */
  readonly bio: string;
  /**
   * In the list below, the category of a live stream is always one of these, and everybody with a
   * finished lesson has education among them. The type does not check either, so keep to it when
   * adding a creator.
   */
  readonly categories: readonly Category[];
  /**
   * Set for the night radio only; everybody else leaves it out.
   */
  readonly kind?: 'publisher';
  /** What they show whenever somebody looks, to everybody. */
  readonly live?: {
    /**
     * Also the source of the stream's id, so changing the words changes the id.
     */
    readonly title: string;
    /**
     * Has to be one of the creator's own categories above.
     */
    readonly category: Category;
    /**
     * A two-letter code such as en or tr, matching the language of the title.
     */
    readonly language: string;
    /**
     * Lower-case words without a hash sign, in the language of the stream where it has its own
     * word.
     */
    readonly tags: readonly string[];
    /** One of `pictures/photos`, and of `pictures/films`. */
    readonly picture: string;
    /**
     * How long the stream has been running: 210 means that it began three and a half hours ago.
     */
    readonly minutesAgo: number;
    /**
     * A plain number with no people behind it in this plan. It does not decide whether the stream
     * is full; that has a flag of its own, set at 41 viewers while a stream with 148 goes without.
     */
    readonly viewers: number;
    /** Nobody else gets in until somebody leaves. */
    readonly isFull?: true;
    /** Whoever looks for something to watch sees it move. */
    readonly hasPreview?: true;
  };
  /** A lesson that is over, and how many it has helped. */
  readonly helped?: { readonly title: string; readonly daysAgo: number; readonly people: number };
  /**
   * Something announced but not yet begun. It can stand beside a live stream, or alone as with
   * several of the cast.
   */
  readonly next?: {
    /**
     * Turned into an id in the same way as a live title, so the two must differ.
     */
    readonly title: string;
    /**
     * Not the type used above: social exists only here, and game or chat are not accepted.
     */
    readonly category: 'education' | 'social';
    readonly language: string;
    /**
     * Whole days from the day the world is built; 1 means tomorrow.
     */
    readonly inDays: number;
    /**
     * A time of day on the 24-hour clock, such as 18:30. It names no time zone, so it has to be
     * read together with one, such as that of the person found below.
     */
    readonly at: string;
  };
}

/** Those whom the service has approved to go live for everybody. */
export const creators: readonly CreatorPlan[] = [
  {
    who: 13,
    bio: 'Runs through old games faster than they were meant to be.',
    categories: ['game'],
    live: {
      title: 'Speedrun practice, run 41',
      category: 'game',
      language: 'en',
      tags: ['speedrun', 'retro'],
      picture: 'runner',
      minutesAgo: 62,
      viewers: 148,
      hasPreview: true,
    },
  },
  {
    who: 52,
    bio: 'Akşamları gitar, sabahları sessizlik.',
    categories: ['chat', 'watch_together'],
    live: {
      title: 'Arka sıradan konser: açık mikrofon',
      category: 'watch_together',
      language: 'tr',
      tags: ['müzik', 'canlı'],
      picture: 'concert',
      minutesAgo: 25,
      viewers: 121,
    },
    next: {
      title: 'İstek parçalar, tek gitar',
      category: 'social',
      language: 'tr',
      inDays: 3,
      at: '21:00',
    },
  },
  {
    who: 112,
    bio: 'Пишу шейдеры и объясняю, почему они не работают.',
    categories: ['education'],
    helped: { title: 'Почему текстура мерцает', daysAgo: 6, people: 31 },
    live: {
      title: 'Рисуем шейдер с нуля',
      category: 'education',
      language: 'ru',
      tags: ['код', 'графика'],
      picture: 'shader',
      minutesAgo: 24,
      viewers: 86,
      hasPreview: true,
    },
  },
  {
    who: 183,
    bio: 'Late radio for people who are still up.',
    categories: ['chat'],
    kind: 'publisher',
    live: {
      title: 'Night studio: call in, say one good thing',
      category: 'chat',
      language: 'en',
      tags: ['radio'],
      picture: 'studio',
      minutesAgo: 95,
      viewers: 104,
      hasPreview: true,
    },
    next: {
      title: 'Night studio, the quiet edition',
      category: 'social',
      language: 'en',
      inDays: 1,
      at: '23:00',
    },
  },
  {
    who: 48,
    bio: 'Repariert Fahrräder. Redet dabei.',
    categories: ['education'],
    helped: { title: 'Kette, Kranz, Kassette: was wirklich klappert', daysAgo: 3, people: 44 },
    live: {
      title: 'Fahrradklinik: bringt eure Fragen mit',
      category: 'education',
      language: 'de',
      tags: ['fahrrad', 'reparatur'],
      picture: 'bicycle',
      minutesAgo: 75,
      viewers: 58,
    },
  },
  {
    who: 151,
    bio: 'Paints cities she has never been to.',
    categories: ['education', 'other'],
    helped: { title: 'Three greys are enough for any street', daysAgo: 12, people: 19 },
    live: {
      title: 'Night skyline in gouache',
      category: 'education',
      language: 'en',
      tags: ['painting'],
      picture: 'skyline',
      minutesAgo: 9,
      viewers: 41,
      isFull: true,
    },
    next: {
      title: 'One lamp, six shadows',
      category: 'education',
      language: 'en',
      inDays: 5,
      at: '18:30',
    },
  },
  {
    who: 142,
    bio: 'Two cats, one camera, no plan.',
    categories: ['other'],
    live: {
      title: 'The cats have found the yarn',
      category: 'other',
      language: 'en',
      tags: ['cats', 'slow'],
      picture: 'cat',
      minutesAgo: 210,
      viewers: 73,
    },
  },
  {
    who: 165,
    bio: 'Spielt alles, was Züge hat.',
    categories: ['game'],
    live: {
      title: 'Ein Fahrplan für tausend Fähren',
      category: 'game',
      language: 'de',
      tags: ['aufbau'],
      picture: 'ferry',
      minutesAgo: 132,
      viewers: 37,
    },
  },
  {
    who: 136,
    bio: 'Discos inteiros, do princípio ao fim.',
    categories: ['watch_together'],
    live: {
      title: 'Um disco inteiro, sem saltar faixas',
      category: 'watch_together',
      language: 'pt',
      tags: ['vinil'],
      picture: 'vinyl',
      minutesAgo: 17,
      viewers: 29,
    },
  },
  {
    who: 101,
    bio: 'Cucina piano, mangia subito.',
    categories: ['chat', 'other'],
    live: {
      title: 'La zuppa di mia nonna, a fuoco lento',
      category: 'chat',
      language: 'it',
      tags: ['cucina'],
      picture: 'soup',
      minutesAgo: 41,
      viewers: 33,
    },
  },
  {
    who: 'amara',
    bio: 'Stars and telescopes.',
    categories: ['education'],
    helped: { title: 'Finding north without a phone', daysAgo: 9, people: 52 },
    live: {
      title: 'The moon through a borrowed telescope',
      category: 'education',
      language: 'en',
      tags: ['astronomy', 'moon'],
      picture: 'moon',
      minutesAgo: 31,
      viewers: 66,
    },
    next: {
      title: 'Reading the night sky without an app',
      category: 'education',
      language: 'en',
      inDays: 4,
      at: '22:15',
    },
  },
  {
    who: 'elif',
    bio: 'Numbers and night skies, once a week.',
    categories: ['education', 'chat'],
    helped: { title: 'Which star is that, and how far away', daysAgo: 2, people: 17 },
    next: {
      title: 'Counting stars without losing count',
      category: 'education',
      language: 'en',
      inDays: 1,
      at: '21:30',
    },
  },
  { who: 'mira', bio: 'Paints harbours that don’t exist.', categories: ['education'] },
  {
    who: 'pavel',
    bio: 'Винил и контрабас.',
    categories: ['chat', 'watch_together'],
    next: { title: 'Ночной эфир с винилом', category: 'social', language: 'ru', inDays: 6, at: '23:00' },
  },
  {
    who: 'ines',
    bio: 'Radio, every evening.',
    categories: ['chat'],
    next: { title: 'Canciones para fregar los platos', category: 'social', language: 'es', inDays: 2, at: '20:00' },
  },
];

/**
 * Gives both kinds of creator the same shape, so that callers need not know whether a plan holds a
 * number or a name.
 */
export function personOf({ who }: CreatorPlan): { id: string; name: string; timezone: string } {
  // Strangers all get the same time zone. It stands after the spread and would replace one that
  // the stranger already had.
  if (typeof who === 'number') return { ...strangerAt(who), timezone: 'Europe/Berlin' };
  // Compares ids, as the plan holds only the short name. The exclamation mark checks nothing at
  // run time: a name without an entry would come back as undefined. The result is the entry of the
  // cast itself and not a copy, so callers must not change it.
  return people.find(({ id }) => id === idOf(who))!;
}

/**
 * Asks for nothing but a title, so live, helped and next all fit. Equal titles give equal ids,
 * even for different creators, which is why no title may occur twice.
 */
export const streamIdOf = ({ title }: { title: string }): string => steadyId(`stream ${title}`);
