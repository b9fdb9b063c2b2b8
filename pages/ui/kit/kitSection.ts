import type { ComponentType } from 'react';

/** What a `<name>.kit.tsx` in any topic of `ui` exports as `section`: one card of the kit page. */
export interface KitSection {
  title: string;
  /** Cards stand in the order of these numbers; leave gaps. */
  order: number;
  /** Takes the whole width instead of one column. */
  wide?: boolean;
  Sample: ComponentType;
}
