import { isRecord } from '#core/values/isRecord.ts';

/** What a change of one date means for those that follow. It travels in the metadata of the event. */
export interface SeriesExtent {
  /** Those that follow stay as they were. */
  readonly onlyThisDate?: true;
  /** Why those that follow are called off. */
  readonly endsSeries?: string;
}

/** In place of what the last change said. */
export function withExtent(metadata: unknown, extent: SeriesExtent): Readonly<Record<string, unknown>> {
  const { onlyThisDate: _, endsSeries: __, ...kept } = isRecord(metadata) ? metadata : {};
  return { ...kept, ...extent };
}
