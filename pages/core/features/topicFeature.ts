import type { ComponentType } from 'react';

/** What a topic's `<name>.feature.ts` hands to the application. */
export interface Feature {
  path: string;
  title: string;
  load(): Promise<ComponentType>;
}
