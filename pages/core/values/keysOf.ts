/** The names in a record that holds nothing else than its type says, such as one that is written out in the code. */
export const keysOf = <Named extends object>(named: Named): readonly (keyof Named & string)[] =>
  Object.keys(named) as (keyof Named & string)[];
