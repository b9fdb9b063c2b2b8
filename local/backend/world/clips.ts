/*
 * Lists past streams with the clips cut from them, and derives a steady id for each kind. A clip
 * sits inside its stream's plan and is described by a start and a length in that stream. The ids
 * come from the streamer and from the clip's title, so whoever needs one can work it out from the
 * plan without a lookup.
 */
import type { PersonName } from './people.ts';
import { steadyId } from './steadyId.ts';

/**
 * One stream that is over. The list below runs from the latest, 2 days ago, to the oldest, 15 days
 * ago.
 */
interface ReplayPlan {
  readonly who: PersonName;
  /** The community, called like its conversations. */
  readonly place: string;
  /**
   * Free to change without touching the id of the replay, which depends on the person only.
   */
  readonly title: string;
  /** One of `pictures/photos`. */
  readonly picture: string;
  /**
   * Relative to the day the world is built, so the streams do not grow old.
   */
  readonly daysAgo: number;
  /**
   * The highest number watching at once, not a total of visitors.
   */
  readonly peakViewers: number;
  /**
   * Three of the plans leave this out, so a reader has to cope with its absence.
   */
  readonly audience?: 'PUBLIC' | 'COMMUNITY';
  readonly clips: readonly ClipPlan[];
}

/**
 * A stretch of the stream around it. The plan holds no link back to that stream, so code that
 * takes a clip alone has to be given the stream as well.
 */
interface ClipPlan {
  readonly title: string;
  /** Unless it is that of the stream. */
  readonly picture?: string;
  /** Seconds of the stream. */
  readonly from: number;
  /**
   * In seconds, like the start: from 95 with a length of 10 ends at second 105. Some titles and
   * comments lean on it. The choir's clip lasts 41 seconds and a comment points to 0:32, so it
   * must not become shorter than that.
   */
  readonly length: number;
  /**
   * Set for two clips only; left out rather than false for the others.
   */
  readonly isWide?: true;
  /** How many like it. */
  readonly likes: number;
  /**
   * Pairs of a cast member and their words, in the order they are written here.
   */
  readonly comments?: readonly (readonly [who: PersonName, body: string])[];
}

/** What was live in the last weeks, and the best half minutes of it. */
export const replays: readonly ReplayPlan[] = [
  {
    who: 'elif',
    place: 'darkSky',
    title: 'İlk ışık: yeni teleskopla bir gece',
    picture: 'telescope',
    daysAgo: 2,
    peakViewers: 14,
    audience: 'PUBLIC',
    clips: [
      {
        title: 'Four hours in ten seconds',
        picture: 'startrails',
        from: 95,
        length: 10,
        likes: 11,
        comments: [
          ['emre', 'Kutup yıldızı tam ortada. Nasıl bu kadar sabit tuttun?'],
          ['deniz', 'I was there. It was minus six and worth every minute.'],
        ],
      },
      { title: 'There it is', picture: 'moon', from: 210, length: 24, likes: 5 },
    ],
  },
  {
    who: 'deniz',
    place: 'repairCafe',
    title: 'Saturday at the bench',
    picture: 'workbench',
    daysAgo: 4,
    peakViewers: 31,
    audience: 'PUBLIC',
    clips: [
      {
        title: 'Toast, after nine years',
        picture: 'toaster',
        from: 142,
        length: 19,
        likes: 16,
        comments: [
          ['oskar', 'That tiny gasp at the end. Every single time.'],
          ['lena', 'Die Feder war’s. Es ist immer die Feder.'],
          ['noor', 'My mother wants to know if you also do kettles.'],
        ],
      },
      { title: 'A wheel, true in a minute', picture: 'bicycle', from: 48, length: 58, likes: 12 },
      { title: 'He guards the solder', picture: 'cat', from: 260, length: 23, likes: 18 },
    ],
  },
  {
    who: 'mira',
    place: 'kelpwick',
    title: 'Painting a harbour that doesn’t exist',
    picture: 'harbour',
    daysAgo: 6,
    peakViewers: 22,
    audience: 'COMMUNITY',
    clips: [
      { title: 'One line, and it’s the sea', from: 31, length: 36, likes: 9 },
      { title: 'Lights on in the village', picture: 'village', from: 180, length: 42, isWide: true, likes: 7 },
    ],
  },
  {
    who: 'sofia',
    place: 'choir',
    title: 'Probe im Treppenhaus',
    picture: 'choir',
    daysAgo: 8,
    peakViewers: 17,
    clips: [
      {
        title: 'Forty voices, one breath',
        from: 77,
        length: 41,
        likes: 15,
        comments: [['jonas', 'Bei 0:32 bin ich das. Ich bereue nichts.']],
      },
    ],
  },
  {
    who: 'anya',
    place: 'nevaJazz',
    title: 'Репетиция перед концертом',
    picture: 'concert',
    daysAgo: 9,
    peakViewers: 26,
    audience: 'COMMUNITY',
    clips: [
      { title: 'Контрабас проснулся', from: 120, length: 27, likes: 10 },
      { title: 'Первая пластинка', picture: 'vinyl', from: 15, length: 33, isWide: true, likes: 6 },
    ],
  },
  {
    who: 'kasia',
    place: 'harbourSailing',
    title: 'Out with the evening tide',
    picture: 'ferry',
    daysAgo: 12,
    peakViewers: 9,
    clips: [{ title: 'Tacking past the lighthouse', picture: 'sunset', from: 66, length: 36, likes: 8 }],
  },
  {
    who: 'hugo',
    place: 'quaySketches',
    title: 'Croquis du soir',
    picture: 'quay',
    daysAgo: 15,
    peakViewers: 7,
    clips: [
      { title: 'Le quai en douze traits', from: 20, length: 30, likes: 4 },
      { title: 'Soup for whoever is cold', picture: 'soup', from: 200, length: 21, likes: 13 },
    ],
  },
];

/**
 * Built from the person alone, so a second replay by the same person would get the same id. Each
 * streamer therefore appears once in the list.
 */
export const replayIdOf = ({ who }: Pick<ReplayPlan, 'who'>): string => steadyId(`replay ${who}`);
/**
 * Built from the title alone, whatever stream the clip belongs to. Titles must differ across all
 * replays, and a new title means a new id.
 */
export const clipIdOf = ({ title }: Pick<ClipPlan, 'title'>): string => steadyId(`clip ${title}`);
