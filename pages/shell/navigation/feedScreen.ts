import type { Load } from '../kernel/feature.ts';
import { service } from '../kernel/service.ts';
import type { PlaceOf } from './places.ts';

/** Provided by the home feed. Without it home is where people read what has happened. */
export const feedScreen = service<Load<PlaceOf<'mentionFeed'>> | null>('feedScreen', null);
