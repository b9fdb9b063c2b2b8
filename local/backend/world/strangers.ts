/*
 * Makes up people and their portraits from a number alone, with nothing stored. `strangerAt` draws
 * a name, a home and interests, and may assign a portrait number; `strangerLook` turns such a
 * number into the features to draw. Both take their choices one after another from a `scatter`
 * function through `pick`, so the order of the draws and the length and order of the lists are
 * part of the result: changing them can turn known strangers into others.
 */
import { backdrops, type Look } from './art/portrait.ts';
import { scatter } from './scatter.ts';
import { steadyId } from './steadyId.ts';

const firstNames = [
  'Ada Aleksi Alina Amina Arda Aylin Bela Burak Carla Cem Clara Dario Defne Dilan Dora Elias Elena Emil Esra Felix',
  'Finn Freya Gianni Greta Hanna Hasan Henrik Ida Ilya Ines Ivo Jana Joana Jonna Kaan Karim Katya Kerem Lale Lars',
  'Lea Levi Lina Luca Luis Maja Malik Marek Marta Mateo Maya Melis Milo Nadia Naim Nele Nico Nina Nuri Ola',
  'Olga Onur Oscar Pelin Pia Rafael Rana Rosa Ruben Sami Sara Selin Sina Stefan Tara Teo Thea Tolga Uma Vera',
  'Viktor Wanda Xenia Yara Yasmin Zeynep Zora',
].flatMap(names => names.split(' '));
const lastNames = [
  'Aksoy Almeida Andersen Arslan Bauer Becker Bianchi Blom Bosch Brandt Castro Conti Costa Dahl Duarte Engel Eriksen',
  'Falk Ferrari Fischer Fuchs Garnier Gomes Greco Haas Hansen Holm Horvat Ivanova Jansen Kaplan Keller Kovacs Krause',
  'Kurt Lang Laurent Lorenz Lund Marino Meier Mendes Moreau Moser Nagy Nilsen Novak Olsen Orhan Pereira Petrova Polat',
  'Ramos Rossi Roux Santos Sauer Schmitt Serra Silva Simon Sokolova Sommer Soto Tekin Toth Ulrich Vidal Vogel Voss',
  'Wagner Weiss Winter Wolff Yilmaz Zeman',
].flatMap(names => names.split(' '));
/**
 * `as const` keeps the literal values, from which `Stranger` takes the type of `home`.
 */
const homes = [
  { location: 'Istanbul', timezone: 'Europe/Istanbul', language: 'tr' },
  { location: 'Berlin', timezone: 'Europe/Berlin', language: 'de' },
  { location: 'Amsterdam', timezone: 'Europe/Amsterdam', language: 'nl' },
  { location: 'Izmir', timezone: 'Europe/Istanbul', language: 'tr' },
  { location: 'Lisbon', timezone: 'Europe/Lisbon', language: 'pt' },
] as const;
const interests = ['design', 'frontend', 'community', 'gaming', 'music', 'support', 'moderation', 'voice chat'];
/**
 * Expects `next` to give at least 0 and less than 1. With the five homes, 0.5 becomes 2.5, rounded
 * down to index 2, Amsterdam; a 1 would point past the end.
 */
const pick = <Item>(items: readonly Item[], next: () => number) => items[Math.floor(next() * items.length)]!;

export interface Stranger {
  id: string;
  name: string;
  /**
   * Ends in the stranger's number, so two people who draw the same name still have different
   * handles.
   */
  handle: string;
  /** Which of the portraits is theirs; many have none. */
  portrait: number | undefined;
  home: (typeof homes)[number];
  /**
   * One or two interests: both draws can hit the same one, and the set then keeps it once.
   */
  tags: readonly string[];
}

/**
 * Portrait numbers run from 0 to 23 and repeat: strangers 2, 26 and 50 all get 2 if they have a
 * portrait. As 0 is a real portrait, test for `undefined` and not for a falsy value.
 */
export const portraitCount = 24;

/** People who fill the lists. The same number is the same person in every world. */
export function strangerAt(number: number): Stranger {
  const next = scatter(number);
  const first = pick(firstNames, next);
  const last = pick(lastNames, next);
  return {
    id: steadyId(`stranger ${number}`),
    name: `${first} ${last}`,
    handle: `${first}.${last}.${number}`.toLowerCase(),
    portrait: next() < 0.6 ? number % portraitCount : undefined,
    home: pick(homes, next),
    tags: [...new Set([pick(interests, next), pick(interests, next)])],
  };
}

/**
 * Hair colours are listed per skin, so the colour is drawn from those that go with it.
 */
const complexions = [
  { skin: 'porcelain', hair: ['#6d4127', '#8c4a2a', '#b5622c', '#d8a95a', '#8f9499'] },
  { skin: 'fair', hair: ['#2c2023', '#4a2f22', '#8c4a2a', '#d8a95a'] },
  { skin: 'olive', hair: ['#1f1a1c', '#2c2023', '#4a2f22', '#6d4127'] },
  { skin: 'tan', hair: ['#1f1a1c', '#2c2023', '#4a2f22'] },
  { skin: 'brown', hair: ['#1f1a1c', '#2c2023'] },
  { skin: 'deep', hair: ['#1f1a1c', '#2a1d1b'] },
] as const;

export function strangerLook(portrait: number): Look {
  // The offset keeps portrait 5 from starting with the same seed as stranger 5.
  const next = scatter(portrait + 1000);
  // Taken in turn and not drawn, so the 24 portraits hold four of each complexion; portrait 14
  // gets index 2, olive. A negative number would find no entry and throw.
  const { skin, hair } = complexions[portrait % complexions.length]!;
  const look = {
    backdrop: pick(Object.values(backdrops), next),
    skin,
    hair: pick(
      [
        'crop',
        'sweep',
        'tousled',
        'curls',
        'cloud',
        'bun',
        'long',
        'fringe',
        'bob',
        'waves',
        'ponytail',
        'locs',
      ] as const,
      next,
    ),
    hairColor: pick(hair, next),
    wear: pick(['tee', 'turtleneck', 'shirt', 'hoodie', 'stripes', 'blazer'] as const, next),
    wearColor: pick(['#2b5b63', '#ad3a69', '#4659b4', '#c24d0f', '#0d7f79', '#8a5a00', '#33566b', '#3d6b4f'], next),
    accent: pick(['#fff3dc', '#f6d9e3', '#dfe4fd', '#ffcf83'], next),
  };
  // The empty entries are weights: three of the seven choices give no extras.
  const extras = pick([['roundGlasses'], ['squareGlasses'], ['earrings'], ['freckles'], [], [], []] as const, next);
  return { ...look, extras: [...extras] };
}
