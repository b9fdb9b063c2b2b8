/*
 * Holds the podcasts of the demo world: for each community its series and its episodes, with the
 * recipe for their sound instead of a recording. Episodes point to a series by its title and to
 * people by PersonName. Ages are given in days before now and comments in hours after the episode,
 * so everything moves along with the day the world is made.
 */
import type { Layer } from './art/soundscape.ts';
import type { PersonName } from './people.ts';

/**
 * The times have to fit each other. “The bell that is always late” is 6 days old, which is 144
 * hours, and its last comment comes 142 hours later, so about two hours ago. A larger number than
 * 144 would put that comment in the future.
 */
export interface EpisodePlan {
  title: string;
  notes: string;
  /** Of the plan's series. */
  series?: string;
  by: PersonName;
  /** One of `pictures/photos`. */
  cover: string;
  /**
   * Free words that no list checks, one to two for each episode here.
   */
  tags: string[];
  /** Without it nobody has published it yet. */
  daysAgo?: number;
  /**
   * The words around an episode lean on its length. The 94 seconds of the harbour are the minute
   * and a half that mira mentions, and the moth at 0:40 needs an episode longer than 40 seconds,
   * which its 66 are.
   */
  seconds: number;
  /**
   * Layers that belong to one episode together; the same kind may come more than once. The
   * transformers are three hums at 100, 150.6 and 200.9, each weaker than the one before.
   */
  sound: Layer[];
  reactions?: { [emoji: string]: PersonName[] };
  /** The first said first. */
  comments?: [who: PersonName, hoursLater: number, text: string][];
}

/**
 * One community's podcast. The compiler doesn't tie the two halves together, so a series renamed
 * in one has to be renamed in the other.
 */
interface PodcastPlan {
  /**
   * From the title of a series to its description. The title is also what an episode names in its
   * own series field, letter for letter.
   */
  series: { [title: string]: string };
  /**
   * Published ones stand with the newest first. “The kettle choir” comes last, has no daysAgo and
   * so neither reactions nor comments, as nobody could have heard it.
   */
  episodes: EpisodePlan[];
}

/** Named like their communities. */
export const podcasts: { [community: string]: PodcastPlan } = {
  minuteSomewhere: {
    series: {
      'Before breakfast': 'Places that are themselves only until seven.',
      'Small machines': 'Things that hum, tick and wait. Nobody talks over them.',
    },
    episodes: [
      {
        title: 'Harbour, a quarter past five',
        notes:
          'Recorded from the end of the long pier, with two hats over the microphone. Listen for the buoy: it answers every wave a little late.',
        series: 'Before breakfast',
        by: 'jonas',
        cover: 'harbour',
        tags: ['water', 'early'],
        daysAgo: 1,
        seconds: 94,
        sound: [
          { kind: 'wash', dullness: 0.93, every: 8, strength: 0.32 },
          { kind: 'bell', pitches: [392, 392, 349], every: 11, strength: 0.16 },
          { kind: 'hum', pitch: 55, strength: 0.05 },
        ],
        reactions: { '👏': ['mira', 'deniz', 'anya'], '💡': ['noor'], '🌊': ['kasia', 'mira'] },
        comments: [
          ['kasia', 2, 'That’s buoy seven. It has been late since 2011.'],
          ['mira', 5, 'I painted to this for an hour. Then I noticed it’s a minute and a half long.'],
          ['deniz', 9, 'Two hats. Professional.'],
        ],
      },
      {
        title: 'The bell that is always late',
        notes: 'St. Nikolai rings when it feels like it. We waited on the steps with soup.',
        by: 'elif',
        cover: 'skyline',
        tags: ['bells', 'city'],
        daysAgo: 6,
        seconds: 72,
        sound: [
          { kind: 'bell', pitches: [261, 220, 196, 261], every: 4, strength: 0.4 },
          { kind: 'wash', dullness: 0.97, strength: 0.05 },
        ],
        reactions: { '🔥': ['jonas', 'sofia'], '👍': ['hugo'] },
        comments: [
          ['sofia', 3, 'A slightly flat G. I love it.'],
          ['mira', 142, '@elif it has just rung on time. I’m worried.'],
        ],
      },
      {
        title: 'Rain on a borrowed tent',
        notes: 'The tent belongs to Noor, the puddle inside belongs to all of us.',
        series: 'Before breakfast',
        by: 'jonas',
        cover: 'forest',
        tags: ['rain', 'sleep'],
        daysAgo: 13,
        seconds: 118,
        sound: [
          { kind: 'wash', dullness: 0.35, strength: 0.16 },
          { kind: 'wash', dullness: 0.96, every: 17, strength: 0.14 },
        ],
        reactions: { '👍': ['noor', 'amara', 'mira', 'deniz'] },
        comments: [['noor', 20, 'I want that tent back dry.']],
      },
      {
        title: 'Three transformers and a moth',
        notes: 'Behind the repair café, after everybody has gone home. The moth is at 0:40.',
        series: 'Small machines',
        by: 'elif',
        cover: 'toaster',
        tags: ['hum', 'night'],
        daysAgo: 20,
        seconds: 66,
        sound: [
          { kind: 'hum', pitch: 100, strength: 0.14 },
          { kind: 'hum', pitch: 150.6, strength: 0.08 },
          { kind: 'hum', pitch: 200.9, strength: 0.05 },
        ],
        reactions: { '💡': ['deniz'] },
      },
      {
        title: 'The kettle choir',
        notes: 'Four kettles, one key. Still needs an ending.',
        series: 'Small machines',
        by: 'elif',
        cover: 'soup',
        tags: ['kitchen'],
        seconds: 48,
        sound: [
          { kind: 'hum', pitch: 440, strength: 0.06 },
          { kind: 'hum', pitch: 554, strength: 0.06 },
          { kind: 'wash', dullness: 0.2, strength: 0.06 },
        ],
      },
    ],
  },
};
