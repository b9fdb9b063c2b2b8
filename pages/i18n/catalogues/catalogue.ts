/** Key to entry as a store holds it: nothing is known yet of the entries. */
export type Catalogue = Readonly<Record<string, unknown>>;

type PlaceholderValue = string | number | null | undefined;

export type MessageParams = Readonly<Record<string, PlaceholderValue>>;

/** A text for each plural category that the language tells apart. */
type PluralEntry<Text extends string = string> = {
  readonly [Category in Exclude<Intl.LDMLPluralRule, 'other'>]?: Text;
} & { readonly other: Text };

type PlaceholderNames<Text extends string> = Text extends `${string}{{${infer Name}}}${infer Rest}`
  ? Name | PlaceholderNames<Rest>
  : never;

type Texts<Entry> = Entry extends string ? Entry : Extract<Entry[keyof Entry], string>;

type Params<Entry> = { readonly [Name in PlaceholderNames<Texts<Entry>>]: PlaceholderValue } & (Entry extends string
  ? unknown
  : { readonly count: number });

/** What `t` takes after the key: nothing, or a value for each placeholder. */
export type MessageArguments<Entry> = keyof Params<Entry> extends never ? [] : [params: Params<Entry>];

/** A text with every placeholder in `Names`. An intersection of patterns, since comparing sets of names is far slower. */
type TextWith<Names extends string> = [Names] extends [never]
  ? string
  : (Names extends string ? (text: `${string}{{${Names}}}${string}`) => void : never) extends (
        text: infer Text extends string,
      ) => void
    ? Text
    : never;

/** The same namespace in another language: every key, and in each text the placeholders of the English one. */
export type Translation<English> = {
  readonly [Key in keyof English]: English[Key] extends string
    ? TextWith<PlaceholderNames<English[Key]>>
    : PluralEntry<TextWith<PlaceholderNames<Texts<English[Key]>>>>;
};
