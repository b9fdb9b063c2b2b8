/*
 * Describes the events of the demo world as plain data: what they are, who plans them, who comes
 * and what is said about them. Nothing here holds a fixed date. Days are given relative to the day
 * the world is made, and times as hours and minutes, so the list doesn't grow old. People are
 * named by PersonName, which lets the compiler catch a misspelled one, while communities, types
 * and pictures are plain strings it can't check. The demo world seed has addEvents store events,
 * after all communities and channels exist.
 */
import type { PersonName } from './people.ts';

/**
 * Only the title, the description, the planner and the type are required. Whatever else is left
 * out says something by its absence, such as an event without a community or without a start.
 */
export interface EventPlan {
  title: string;
  about: string;
  /** Named like its file of conversations; absent for an event of nobody's place. */
  community?: string;
  /**
   * Being the planner doesn't put anybody on the guest list by itself in this data: each plan that
   * has a going list names its planner there again.
   */
  by: PersonName;
  /** The next such weekday after today, or how many days from now. Without one it goes on right now. */
  on?: string | number;
  /** In the time zone of whoever plans it. */
  from?: string;
  /**
   * Written like from, on the same day. It can be missing though there is a start, as for “Reading
   * night”, which begins at 19:30 with an open end. “Yayla gözlemi” stops at 23:59 and so stays
   * within its day.
   */
  to?: string;
  /**
   * Any string compiles, so a new plan should take one of the words already used below, such as
   * workshop, physical, social, education or meeting.
   */
  type: string;
  /**
   * A name such as workbench or telescope, without a path or an ending. The compiler doesn't
   * notice a wrong one.
   */
  picture?: string;
  /**
   * Words for people, not coordinates. Each plan below has either a place or an online address,
   * and none has both.
   */
  place?: string;
  online?: string;
  /**
   * Most plans leave it out. “Generalprobe” and “Reading night” are kept to their community, and
   * “Breakfast on the roof”, which has no community, is secret.
   */
  visibility?: 'public' | 'followers' | 'community_only' | 'private' | 'secret';
  /**
   * Given only for what is out of the ordinary: “Taps and traps” is cancelled though three people
   * had said yes, and “Lamps, second evening” is a draft without guests.
   */
  status?: 'draft' | 'cancelled';
  /**
   * How many people fit in, named guests and others together. “Dessiner dehors” has room for 4 and
   * is full with two named guests and 2 others, which is why samir waits. “Soup and soldering” has
   * room for 6 and 4 taken, so two more could be let in.
   */
  room?: number;
  /** The organiser says who may come. */
  asks?: PersonName[];
  /**
   * Those who have said yes by name. Anybody added here also uses up room where that is limited.
   */
  going?: PersonName[];
  /** How many others from the place come. */
  others?: number;
  /**
   * Makes sense only where the room is used up, so a change to going, others or room of such an
   * event has to keep it full.
   */
  waiting?: PersonName[];
  /**
   * An invitation may be answered or still open. For “Breakfast on the roof” jonas is both invited
   * and going, while elif is only invited.
   */
  invited?: PersonName[];
  /**
   * Used only for elif, and only at events she is going to.
   */
  reminded?: PersonName[];
  /**
   * Set for one event alone, “Konzert am Kanal”.
   */
  isFeatured?: boolean;
  /**
   * Kept in the order of the talk, because a reply makes sense only after its question: deniz
   * offers table three after samir has asked about the espresso machine. Unlike the comments on
   * podcasts, these carry no time.
   */
  comments?: [who: PersonName, text: string][];
  /** How a message begins that shares it. */
  sharedIn?: string;
}

/**
 * Together the plans cover the cases a screen has to show. “Ay gecesi” lies six days back with -6,
 * “Limones en directo” has no day and so is on right now, and a weekday such as Saturday means the
 * coming one, a whole week away if today is a Saturday. “First sail, dry socks” has an empty asks
 * list, which differs from none: the organiser decides, but nobody has asked yet.
 */
export const events: EventPlan[] = [
  {
    title: 'Open workshop',
    about:
      'Doors at ten. Safety glasses are here, good shoes are yours. Bring what’s broken and the story of how it broke; both help. Whoever has never held a screwdriver gets the first one.',
    community: 'repairCafe',
    by: 'deniz',
    on: 'Saturday',
    from: '10:00',
    to: '16:00',
    type: 'workshop',
    picture: 'workbench',
    place: 'Lindenau, Merseburger Str. 98',
    going: ['elif', 'deniz', 'jonas', 'lena', 'oskar', 'samir'],
    others: 17,
    reminded: ['elif'],
    comments: [
      ['oskar', 'I bring the soldering irons and a cake that survived my stairs.'],
      ['samir', 'Is there room for an espresso machine? She is heavy and offended.'],
      ['deniz', 'Table three. It has held worse.'],
    ],
    sharedIn: 'Open workshop this Saturday',
  },
  {
    title: 'Soup and soldering',
    about: 'Three hours, two pots, one rule: the iron never goes into the soup.',
    community: 'repairCafe',
    by: 'elif',
    on: 9,
    from: '18:00',
    to: '21:00',
    type: 'workshop',
    picture: 'soup',
    place: 'Lindenau, Merseburger Str. 98',
    room: 6,
    going: ['elif', 'lena'],
    others: 2,
    asks: ['oskar', 'noor'],
    comments: [['lena', 'Lentils or pumpkin?']],
  },
  {
    title: 'Taps and traps',
    about: 'Why it drips, and how it stops.',
    community: 'repairCafe',
    by: 'jonas',
    on: 'Tuesday',
    from: '18:00',
    to: '20:00',
    type: 'workshop',
    status: 'cancelled',
    place: 'Lindenau, Merseburger Str. 98',
    going: ['jonas', 'elif', 'samir'],
  },
  {
    title: 'Lamps, second evening',
    about: 'For everything that flickers.',
    community: 'repairCafe',
    by: 'elif',
    on: 16,
    from: '18:30',
    to: '21:00',
    type: 'workshop',
    status: 'draft',
    place: 'Lindenau, Merseburger Str. 98',
  },
  {
    title: 'Yayla gözlemi',
    about: 'Buluşma eski rasathanenin otoparkında. Kat kat giyinin, kırmızı fener getirin. Çay bizden.',
    community: 'darkSky',
    by: 'emre',
    on: 'Saturday',
    from: '20:30',
    to: '23:59',
    type: 'physical',
    picture: 'telescope',
    place: 'Eski rasathane, otopark',
    room: 15,
    going: ['emre', 'elif', 'yusuf', 'deniz', 'leyla'],
    others: 7,
    reminded: ['elif'],
    comments: [
      ['leyla', 'Teleskobum yok, sorum çok. Gelebilir miyim?'],
      ['emre', 'Sorular en hafif yük. Gel!'],
    ],
    sharedIn: 'Cumartesi gözlem var!',
  },
  {
    title: 'Ay gecesi',
    about: 'Dolunay, iki teleskop, bir termos.',
    community: 'darkSky',
    by: 'emre',
    on: -6,
    from: '20:00',
    to: '23:00',
    type: 'physical',
    picture: 'moon',
    place: 'Eski rasathane, otopark',
    going: ['emre', 'elif', 'yusuf'],
    others: 9,
  },
  {
    title: 'Generalprobe',
    about: 'In der Kirche am Kanal. Schwarze Mappen und etwas Warmes mitbringen.',
    community: 'choir',
    by: 'sofia',
    on: 'Thursday',
    from: '19:00',
    to: '21:30',
    type: 'community_event',
    picture: 'score',
    place: 'Kirche am Kanal',
    visibility: 'community_only',
    going: ['sofia', 'lena', 'elif', 'jonas', 'oskar'],
    others: 9,
  },
  {
    title: 'Konzert am Kanal',
    about: 'Vier Stimmen, ein Boot und hoffentlich kein Regen. Eintritt frei, Kuchen gegen Spende.',
    community: 'choir',
    by: 'sofia',
    on: 8,
    from: '19:00',
    to: '21:00',
    type: 'community_event',
    picture: 'choir',
    place: 'Am Kanal, Steg 3',
    isFeatured: true,
    going: ['sofia', 'lena', 'jonas', 'noor', 'samir'],
    others: 17,
  },
  {
    title: 'Вечер на барже',
    about: 'Сегодня играем на воде. Тёплый свитер и тихие ботинки.',
    community: 'nevaJazz',
    by: 'anya',
    on: 1,
    from: '20:00',
    to: '22:30',
    type: 'social',
    picture: 'concert',
    place: 'Баржа у Дворцовой набережной',
    room: 40,
    going: ['anya', 'pavel', 'mira'],
    others: 28,
    invited: ['elif'],
  },
  {
    title: 'Low-tide race',
    about: 'Two laps round the village before the water is back. Wellies allowed.',
    community: 'kelpwick',
    by: 'tomas',
    on: 'Sunday',
    from: '18:00',
    to: '20:00',
    type: 'tournament',
    picture: 'village',
    online: 'https://kelpwick.example/race',
    going: ['tomas', 'mira', 'kasia', 'hugo'],
    others: 60,
  },
  {
    title: 'Limones en directo',
    about: 'Tres horas de vecinos, boleros y limones del patio.',
    community: 'patioRadio',
    by: 'ines',
    type: 'livestream',
    picture: 'studio',
    online: 'https://radio-patio.example/directo',
    going: ['ines', 'samir'],
    others: 39,
  },
  {
    title: 'Pazar yürüyüşü',
    about: 'On iki kilometre, iki çeşme, bol sohbet.',
    community: 'forestWalks',
    by: 'yusuf',
    on: 'Sunday',
    from: '08:30',
    to: '13:00',
    type: 'social',
    picture: 'forest',
    place: 'Orman girişi, son durak',
    going: ['yusuf', 'leyla'],
    others: 12,
  },
  {
    title: 'Dessiner dehors',
    about: 'Le quai, la lumière de cinq heures et des pliants pour tout le monde. Presque.',
    community: 'quaySketches',
    by: 'hugo',
    on: 'Thursday',
    from: '17:00',
    to: '19:00',
    type: 'education',
    picture: 'quay',
    place: 'Quai de la Saône, sous le platane',
    room: 4,
    going: ['hugo', 'chloe'],
    others: 2,
    waiting: ['samir'],
  },
  {
    title: 'First sail, dry socks',
    about: 'For people who have never held a rope. We hold it with you.',
    community: 'harbourSailing',
    by: 'kasia',
    on: 10,
    from: '11:00',
    to: '15:00',
    type: 'education',
    picture: 'harbour',
    place: 'Jetty 4',
    asks: [],
    going: ['kasia', 'oskar', 'noor'],
  },
  {
    title: 'Reading night',
    about: 'Everybody brings one number that kept them awake.',
    community: 'longColumn',
    by: 'noor',
    on: 12,
    from: '19:30',
    type: 'meeting',
    picture: 'bars',
    online: 'https://meet.example/reading-night',
    visibility: 'community_only',
    going: ['noor', 'hugo', 'amara'],
  },
  {
    title: 'Breakfast on the roof',
    about: 'Bring a cup. The stairs are the sport.',
    by: 'lena',
    on: 3,
    from: '09:00',
    to: '11:00',
    type: 'private',
    picture: 'skyline',
    place: 'Lena’s, fifth floor and a ladder',
    visibility: 'secret',
    going: ['lena', 'jonas'],
    invited: ['elif', 'jonas'],
  },
];
