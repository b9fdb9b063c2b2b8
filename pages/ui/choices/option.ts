import type { IconName } from '#ui/icons/drawings.ts';

/** One of several things to choose from. */
export interface Option<Value extends string = string> {
  value: Value;
  label: string;
  /** For those who hear it, where the label alone says too little. Only in a `Segmented`. */
  name?: string | undefined;
  /** Of the label, where that is another one than the page's. */
  lang?: string | undefined;
  icon?: IconName | undefined;
  hint?: string | undefined;
  count?: number | undefined;
  /** Something new is there, in words. Tabs show a dot for it. */
  news?: string | undefined;
  disabled?: boolean | undefined;
  /** Of a tab: what leads to it from elsewhere, as assistive technology wants it written. */
  keys?: string | undefined;
}

export interface ChoiceProps<Value extends string> {
  options: readonly Option<Value>[];
  value: Value | null;
  onChange: (value: Value) => void;
  /** Names the group. Not needed inside a `Field`, whose label does it. */
  label?: string | undefined;
  disabled?: boolean | undefined;
  className?: string | undefined;
}
