import type { PlanningTexts } from '#i18n/locales/planningResources.ts';

/** Why something can't be in a plan. People read the text of the same name. */
export type Fault = keyof PlanningTexts extends infer Key ? (Key extends `fault.${infer Name}` ? Name : never) : never;

export interface Refused {
  readonly ok: false;
  readonly faults: readonly Fault[];
  /** The entry of a file that has them. */
  readonly within?: 'record' | 'observation';
}

export type Checked<Data> = { readonly ok: true; readonly data: Data } | Refused;

export const refuse = (...faults: Fault[]): Refused => ({ ok: false, faults });

/** Whether it has members of these names, and no others. */
export const hasOnly = (entry: object, names: readonly string[]): boolean =>
  Object.keys(entry).every(name => names.includes(name));
