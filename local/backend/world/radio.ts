/*
 * Holds the radio of the communities as plain data: weekly shows, single broadcasts, and what is
 * said and liked around them. Shows are tied to weekdays and a clock time, while broadcasts,
 * announcements and chat are given as distances from now, so the plan stays current whenever it is
 * read. Nothing is computed here. The compiler checks the people through `PersonName`, but the
 * link from a broadcast to its show is bare text.
 */
import type { PersonName } from './people.ts';

/**
 * `inHours` is signed: -0.6 began 36 minutes ago, 50 starts in two days and two hours. In the plan
 * below the chat opens 31 minutes ago, so it falls within the broadcast that has begun.
 */
interface BroadcastPlan {
  title: string;
  notes: string;
  by: PersonName;
  /** One of `pictures/photos`. */
  cover: string;
  /** Of the plan's shows. */
  show?: string;
  /** From now. What has begun is on the air. */
  inHours: number;
}

interface RadioPlan {
  /**
   * An IANA zone name, given once for the station; the `at` of a show carries no zone of its own.
   */
  timeZone: string;
  /**
   * `weekdays` and `at` belong together: [1, 3, 5] with '20:00' is Monday, Wednesday and Friday at
   * eight in the evening. A broadcast refers to a show by its `title`, so renaming a show means
   * changing its broadcasts too.
   */
  shows: {
    title: string;
    notes: string;
    by: PersonName;
    /** 0 is Sunday. */
    weekdays: number[];
    at: string;
  }[];
  broadcasts: BroadcastPlan[];
  /** The first said first. */
  announcements: [who: PersonName, hoursAgo: number, text: string][];
  /** What listeners have written, the first said first. */
  chat: [who: PersonName, minutesAgo: number, text: string][];
  /** Of those who like what is on the air. */
  reactions: [emoji: string, ...by: PersonName[]][];
}

/** Named like their communities. */
export const stations: { [community: string]: RadioPlan } = {
  patioRadio: {
    timeZone: 'Europe/Madrid',
    shows: [
      {
        title: 'La hora del limonero',
        notes: 'Noticias del barrio, una canción larga y el parte del limonero.',
        by: 'ines',
        weekdays: [1, 3, 5],
        at: '20:00',
      },
      {
        title: 'Lamps after dark',
        notes: 'Elif mends something on air. You hear the screws, and sometimes a small word.',
        by: 'elif',
        weekdays: [4],
        at: '21:30',
      },
    ],
    broadcasts: [
      {
        title: 'Sobremesa: discos que nadie devuelve',
        notes: 'Tres cajas de vinilos, dos sillas y los vecinos que pasan por delante.',
        by: 'ines',
        cover: 'studio',
        show: 'La hora del limonero',
        inHours: -0.6,
      },
      {
        title: 'The lamp that hums in B flat',
        notes: 'We find out why, and whether anybody can sing along.',
        by: 'elif',
        cover: 'workbench',
        show: 'Lamps after dark',
        inHours: 3,
      },
      {
        title: 'Concierto en el patio',
        notes: 'Samir trae el laúd. Si llueve, tocamos debajo de la escalera.',
        by: 'samir',
        cover: 'concert',
        inHours: 26,
      },
      {
        title: 'El parte del limonero',
        notes: 'Cuántos limones, y para quién.',
        by: 'ines',
        cover: 'harbour',
        show: 'La hora del limonero',
        inHours: 50,
      },
    ],
    announcements: [
      ['ines', 70, 'El micrófono nuevo ya no huele a café. El viejo busca casa.'],
      ['elif', 20, 'I need something broken for Thursday. Lamps first, but I’m not picky.'],
    ],
    chat: [
      ['hugo', 31, 'Ese disco es mío, Inés. Desde 2009.'],
      ['ines', 30, 'Pues ya sabes dónde está la silla. Ven a buscarlo.'],
      ['sofia', 17, 'The crackle is the best part. Could you leave the needle on a little longer?'],
      ['samir', 12, 'El limonero también escucha. Ha dejado caer uno.'],
      ['mira', 4, 'I have the window open and my neighbour is humming along.'],
    ],
    reactions: [
      ['👏', 'hugo', 'anya', 'mira'],
      ['🔥', 'sofia'],
    ],
  },
};
