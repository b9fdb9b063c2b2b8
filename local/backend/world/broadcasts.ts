import type { PersonName } from './people.ts';
import { steadyId } from './steadyId.ts';

interface BroadcastPlan {
  readonly who: PersonName;
  /** The community, called like its conversations, and one of its voice channels. */
  readonly place: readonly [community: string, channel: string];
  readonly title: string;
  readonly category: 'game' | 'education' | 'watch_together';
  readonly application: string;
  /** One of `pictures/photos`, and what moves in the stream: one of `pictures/films`. */
  readonly picture: string;
  readonly minutesAgo: number;
  readonly viewers: readonly PersonName[];
  /** Open to everybody, in a room of its own. */
  readonly isPublic?: true;
}

/** Who is live whenever somebody looks. */
export const broadcasts: readonly BroadcastPlan[] = [
  {
    who: 'mira',
    place: ['repairCafe', 'Bench'],
    title: 'Painting water that looks wet',
    category: 'education',
    application: 'Sketchbook',
    picture: 'harbour',
    minutesAgo: 34,
    viewers: ['sofia', 'noor', 'lena', 'samir'],
  },
  {
    who: 'tomas',
    place: ['kelpwick', 'Captain’s table'],
    title: 'Flooding the village, ninth attempt',
    category: 'game',
    application: 'Kelpwick',
    picture: 'village',
    minutesAgo: 71,
    viewers: ['amara', 'samir', 'oskar', 'jonas', 'lena'],
  },
  {
    who: 'emre',
    place: ['darkSky', 'Kubbe'],
    title: 'İki yüz kareden tek fotoğraf: yıldız izleri',
    category: 'education',
    application: 'Karanlık Oda',
    picture: 'startrails',
    minutesAgo: 12,
    viewers: ['leyla', 'deniz'],
  },
  {
    who: 'anya',
    place: ['nevaJazz', 'После концерта'],
    title: 'Смотрим запись концерта вместе',
    category: 'watch_together',
    application: 'Кинозал',
    picture: 'concert',
    minutesAgo: 48,
    viewers: ['pavel', 'mira', 'hugo', 'chloe', 'ines', 'yusuf'],
    isPublic: true,
  },
];

export const broadcastIdOf = ({ who }: BroadcastPlan): string => steadyId(`broadcast ${who}`);

export function broadcastRoomOf(plan: BroadcastPlan): string {
  const [community, channel] = plan.place;
  if (plan.isPublic) return `live-broadcast:${broadcastIdOf(plan)}`;
  return `community:${steadyId(`community ${community}`)}:voice:${steadyId(`channel ${community} ${channel}`)}`;
}
