/*
 * Describes the communities of the demo world as data: how they look, who belongs to them, which
 * roles people hold and which channels they have. Entries are keyed by the name of their
 * conversation file, and other plans refer to a community by that key and not by its slug. Roles
 * tie the parts together, as the same role name can appear among the holders, the colours and the
 * limits of a channel. These names are plain strings, so the compiler does not notice when they
 * drift apart.
 */
import type { PersonName } from './people.ts';

/**
 * Every field is optional, and an empty plan is valid: the sailing community has a channel with
 * neither topic nor type. The channel's name is not in here, as it is the key under which the plan
 * stands.
 */
interface ChannelPlan {
  /**
   * Written in the language of the community. The voice channels have none, and neither do a few
   * of the restricted rooms.
   */
  topic?: string;
  /**
   * Left out for an ordinary text channel, which is the usual case. The three values mark the
   * channels that work differently.
   */
  type?: 'voice' | 'forum' | 'announcement';
  /** Only these roles, and those who manage channels, see it. */
  only?: string[];
}

/**
 * One community as it should look once it is built. Optional fields are simply left out when they
 * do not apply, so code that reads a plan has to handle their absence. The radio and the podcast
 * still have to give their channels, since that field is required; they pass an empty object.
 */
export interface CommunityPlan {
  /** These have sections of their own in place of channels. */
  kind?: 'radio' | 'podcast';
  /**
   * Shown as written, in any script; the slug carries the plain form.
   */
  name: string;
  /**
   * Written by hand and not derived from the name: “Нева джаз” has neva-jazz, and the repair café
   * drops a word. It also differs from the key of the entry in most cases, as with darkSky and
   * karanlik-gokyuzu, so the two cannot be swapped. No two communities share one.
   */
  slug: string;
  /**
   * One or two sentences in the language that the community speaks.
   */
  description: string;
  /** Its pictures in `pictures/emblems` and `pictures/photos`. */
  emblem: string;
  /**
   * The name of a photo without its ending. Two communities may share one, as the jazz club and
   * the open stage do with the concert.
   */
  cover: string;
  /**
   * A colour as a hash sign and six hexadecimal digits. It need not be unique: the same shades
   * come back in other communities and in the colours of roles.
   */
  accent: string;
  /**
   * A closed list, unlike the free text of names and topics. A new value has to be added here
   * before a plan can use it.
   */
  category: 'design' | 'development' | 'gaming' | 'music' | 'study' | 'work';
  /**
   * Given only where a community is not openly visible: the newsroom is private and the birthday
   * party secret. These two also name no silent listeners.
   */
  visibility?: 'private' | 'secret';
  /**
   * Set where newcomers have to ask first, as in the choir and the sailing group. It is
   * independent of visibility, and neither of those two sets both.
   */
  joining?: 'request';
  /** It was there when the service began. */
  isFounding?: true;
  /** What it was verified for. */
  verifiedAs?: string;
  /**
   * Pairs in the order in which they should be read. Only the repair café, with three, and the
   * birthday party, with one, have written any.
   */
  rules?: [title: string, body: string][];
  /**
   * Exactly one person, who appears neither among the roles nor among the members below. The owner
   * still has to be counted when the people of a community are added up.
   */
  owner: PersonName;
  /** Who holds more than the member's role. */
  roles?: { [role: string]: PersonName[] };
  /** Roles of its own, with their colours. */
  ownRoles?: { [role: string]: string };
  /**
   * Those who hold no further role. Nobody here is repeated from the owner or the roles, though
   * one person may hold two roles. The repair café thus has one owner, three people with roles and
   * five members, nine by name, and with its 38 listeners 47 in all. For the secret party the list
   * matters twice: its rule forbids telling Deniz, so that name must stay out.
   */
  members: PersonName[];
  /** How many others have joined who never say a word. */
  listeners?: number;
  /**
   * Channels grouped under the heading they stand beneath. JavaScript keeps string keys in the
   * order they are written, so the order here can serve as the order on the screen. A key made of
   * digits only would break this, as such keys move to the front; “The 30th” contains letters and
   * stays in place.
   */
  channels: { [category: string]: { [channel: string]: ChannelPlan } };
}

/** Named like the files with their conversations. */
export const communities: { [file: string]: CommunityPlan } = {
  repairCafe: {
    name: 'Lindenau Repair Café',
    slug: 'lindenau-repair',
    description: 'Bring what’s broken, stay for the coffee. Open workshop every Saturday, in English und auf Deutsch.',
    emblem: 'repair',
    cover: 'workbench',
    accent: '#007571',
    category: 'work',
    verifiedAs: 'Registered association',
    isFounding: true,
    rules: [
      ['Ask before you open it', 'It’s somebody’s favourite toaster. Show them what you do while you do it.'],
      ['Unplug first', 'Every time. Also when you’re sure. Especially when you’re sure.'],
      ['Nobody has to know everything', 'Questions are why we’re here.'],
    ],
    owner: 'deniz',
    roles: { Moderator: ['jonas', 'elif'], Host: ['lena', 'jonas'] },
    ownRoles: { Host: '#8a5a00' },
    members: ['oskar', 'noor', 'mira', 'sofia', 'samir'],
    listeners: 38,
    channels: {
      Welcome: {
        announcements: { type: 'announcement', topic: 'Opening days and news from the workshop' },
        introductions: { topic: 'Who are you, and what’s broken?' },
      },
      Workshop: {
        'on-the-bench': { topic: 'What you are repairing, one photo at a time' },
        'spare-parts': { topic: 'Wanted, found, and tested' },
        questions: { type: 'forum', topic: 'One question, one conversation' },
      },
      Voice: { Bench: { type: 'voice' }, 'Quiet corner': { type: 'voice' } },
      Hosts: { 'keys-and-cash': { topic: 'Keys, rent and the donation box', only: ['Host'] } },
    },
  },

  kelpwick: {
    name: 'Kelpwick',
    slug: 'kelpwick',
    description: 'The village on stilts, its players and the two people who flood it twice a day.',
    emblem: 'kelpwick',
    cover: 'village',
    accent: '#4a3f7c',
    category: 'gaming',
    owner: 'tomas',
    roles: { Admin: ['mira'], 'Harbour pilot': ['kasia', 'hugo'] },
    ownRoles: { 'Harbour pilot': '#c24d0f' },
    members: ['amara', 'elif', 'noor', 'samir', 'oskar', 'lena', 'jonas'],
    listeners: 96,
    channels: {
      'The pier': {
        'harbour-news': { type: 'announcement', topic: 'What the tide brought in' },
        tavern: { topic: 'Talk about anything, leave your boots outside' },
        'next-stop': { topic: 'You decide, we build' },
      },
      'Below the waterline': {
        'bugs-and-barnacles': { topic: 'Steps, please. And a photo of the chair.' },
        'fan-harbour': { topic: 'Drawings, hats, songs' },
      },
      Voice: { 'Captain’s table': { type: 'voice' } },
      Crew: { 'keepers-room': { topic: 'Not out yet', only: ['Admin'] } },
    },
  },

  darkSky: {
    name: 'Karanlık Gökyüzü',
    slug: 'karanlik-gokyuzu',
    description: 'Amatör gökbilim kulübü. Teleskobu olan da gelir, sorusu olan da; çay her zaman var.',
    emblem: 'darksky',
    cover: 'startrails',
    accent: '#27408b',
    category: 'study',
    owner: 'emre',
    roles: { Moderator: ['yusuf'] },
    members: ['leyla', 'elif', 'deniz'],
    listeners: 24,
    channels: {
      Kulüp: {
        duyurular: { topic: 'Gözlem geceleri ve söyleşiler' },
        tanisma: { topic: 'Hoş geldin! Nereden bakıyorsun?' },
      },
      Gözlem: {
        'gozlem-gunlugu': { topic: 'Ne gördün, nerede, neyle?' },
        ekipman: { topic: 'Ayna, mercek, vida ve sabır' },
        sohbet: { topic: 'Bulutlu geceler için' },
      },
      Ses: { Kubbe: { type: 'voice' } },
      Yönetim: { yonetim: { only: ['Moderator'] } },
    },
  },

  choir: {
    name: 'Kanalchor',
    slug: 'kanalchor',
    description: 'Vierstimmig am Wasser. Wir proben donnerstags und essen danach.',
    emblem: 'choir',
    cover: 'choir',
    accent: '#ad3a69',
    category: 'music',
    joining: 'request',
    owner: 'sofia',
    roles: { Moderator: ['lena', 'elif'] },
    members: ['jonas', 'oskar', 'noor', 'samir'],
    listeners: 17,
    channels: {
      Chor: {
        aushang: { topic: 'Termine und Programm' },
        proben: { topic: 'Takt für Takt' },
        konzerte: { topic: 'Vorher, nachher, Applaus' },
        mitbringliste: { topic: 'Kuchen, Salat, Diskussionen' },
      },
      Stimmen: { Treppenhaus: { type: 'voice' } },
      Vorstand: { vorstand: { only: ['Moderator'] } },
    },
  },

  longColumn: {
    name: 'The Long Column',
    slug: 'the-long-column',
    description: 'A small newsroom for slow numbers: rents, rivers and buses that arrive before they leave.',
    emblem: 'column',
    cover: 'bars',
    accent: '#c24d0f',
    category: 'work',
    visibility: 'private',
    owner: 'noor',
    roles: { Admin: ['elif'], Editor: ['elif'] },
    ownRoles: { Editor: '#007571' },
    members: ['amara', 'hugo', 'samir'],
    channels: {
      Newsroom: {
        desk: { topic: 'What runs, and when' },
        'bus-story': { topic: 'Minutes between the door and the desk' },
        methods: { topic: 'So that somebody can prove us wrong' },
        sources: { topic: 'Stays in here', only: ['Editor'] },
      },
      Around: { kitchen: { topic: 'Soup and other deadlines' } },
    },
  },

  lanternNight: {
    name: 'Not a word to Deniz',
    slug: 'not-a-word',
    description: 'Deniz turns forty and suspects nothing. Keep it that way until the lanterns are lit.',
    emblem: 'lantern',
    cover: 'skyline',
    accent: '#8a5a00',
    category: 'work',
    visibility: 'secret',
    rules: [['Not a word', 'Not to Deniz, not near Deniz, and never in the workshop.']],
    owner: 'jonas',
    members: ['lena', 'oskar', 'noor'],
    channels: {
      'The 30th': { plans: { topic: 'Who brings what' }, presents: { topic: 'He has a hammer' } },
    },
  },
  nevaJazz: {
    name: 'Нева джаз',
    slug: 'neva-jazz',
    description: 'Маленькие концерты у большой реки. Записи, афиша и разговоры после третьего сета.',
    emblem: 'jazz',
    cover: 'concert',
    accent: '#4659b4',
    category: 'music',
    owner: 'anya',
    roles: { Moderator: ['pavel'] },
    members: ['elif', 'mira', 'hugo', 'samir'],
    listeners: 41,
    channels: {
      Сцена: {
        afisha: { topic: 'Когда и где играем' },
        zapisi: { topic: 'Плёнка, пластинки и ложки в долю' },
      },
      Кухня: {
        pogovorim: { topic: 'О музыке и не только' },
        repeticii: { topic: 'Ключ у вахтёра', only: ['Moderator'] },
      },
      Голоса: { 'После концерта': { type: 'voice' } },
    },
  },

  patioRadio: {
    kind: 'radio',
    name: 'Radio Patio',
    slug: 'radio-patio',
    description: 'Radio de barrio desde un patio con limonero. De lunes a viernes a las ocho.',
    emblem: 'radio',
    cover: 'studio',
    accent: '#c24d0f',
    category: 'music',
    owner: 'ines',
    roles: { 'Radio Host': ['elif', 'samir'] },
    members: ['hugo', 'mira', 'deniz', 'anya', 'sofia'],
    listeners: 45,
    channels: {},
  },

  minuteSomewhere: {
    kind: 'podcast',
    name: 'One Minute Somewhere',
    slug: 'one-minute-somewhere',
    description: 'One place, about a minute, and nobody talks. Best with headphones and the lights off.',
    emblem: 'minute',
    cover: 'ferry',
    accent: '#24717a',
    category: 'music',
    owner: 'jonas',
    roles: { 'Podcast Publisher': ['elif'], 'Podcast Editor': ['anya'] },
    members: ['mira', 'deniz', 'sofia', 'noor', 'hugo', 'amara', 'kasia', 'samir'],
    listeners: 34,
    channels: {},
  },

  quaySketches: {
    name: 'Carnets de quai',
    slug: 'carnets-de-quai',
    description: 'On dessine dehors le jeudi, quel que soit le temps. Débutants et pliants bienvenus.',
    emblem: 'sketch',
    cover: 'quay',
    accent: '#8a5a00',
    category: 'design',
    owner: 'hugo',
    members: ['chloe', 'samir'],
    listeners: 29,
    channels: {
      Dessin: { carnets: { topic: 'Vos pages de la semaine' }, materiel: { topic: 'Papiers, encres, pliants' } },
    },
  },

  forestWalks: {
    name: 'Orman Yürüyüşü',
    slug: 'orman-yuruyusu',
    description: 'Her pazar başka bir patika. Tempo: sohbet edilebilir.',
    emblem: 'hiking',
    cover: 'forest',
    accent: '#15663d',
    category: 'study',
    owner: 'yusuf',
    members: ['leyla', 'emre', 'deniz'],
    listeners: 33,
    channels: { Patika: { rotalar: { topic: 'Bu hafta nereye?' } } },
  },

  harbourSailing: {
    name: 'Harbour Sailing',
    slug: 'harbour-sailing',
    description: 'Shared boats, shared sandwiches. We teach the knots on the way.',
    emblem: 'sailing',
    cover: 'harbour',
    accent: '#24717a',
    category: 'study',
    joining: 'request',
    owner: 'kasia',
    members: ['oskar', 'noor'],
    listeners: 52,
    channels: { 'On board': { logbook: { topic: 'Where we went and what we lost' }, 'crew-wanted': {} } },
  },

  openStage: {
    name: 'Open Stage',
    slug: 'open-stage',
    description: 'For everybody who goes live, and for those who stay until the end.',
    emblem: 'stage',
    cover: 'concert',
    accent: '#7a2f4f',
    category: 'music',
    owner: 'amara',
    members: ['ines', 'pavel'],
    listeners: 61,
    channels: {
      Backstage: { 'after-the-show': { topic: 'What went well, what fell over' }, Stage: { type: 'voice' } },
    },
  },
};
