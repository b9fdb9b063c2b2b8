import { expectTypeOf, it } from 'vitest';
import type { MessageArguments, Translation } from './catalogue.ts';

type English = {
  readonly greeting: 'Hello {{name}}';
  readonly posts: { readonly one: '{{count}} post'; readonly other: '{{count}} posts' };
};

it('lets the compiler find faulty translations', () => {
  const posts = { one: '{{count}} post', few: '{{count}} posty', other: '{{count}} posta' } as const;
  ({ greeting: 'Cześć {{name}}', posts }) satisfies Translation<English>;
  // @ts-expect-error a key is missing
  ({ greeting: 'Hallo {{name}}' }) satisfies Translation<English>;
  // @ts-expect-error English has no such key
  ({ greeting: 'Hallo {{name}}', posts, greting: '' }) satisfies Translation<English>;
  // @ts-expect-error the placeholder was translated
  ({ greeting: 'Hallo {{naam}}', posts }) satisfies Translation<English>;
  // @ts-expect-error a form lost its placeholder
  ({ greeting: 'Hallo {{name}}', posts: { ...posts, one: 'een bericht' } }) satisfies Translation<English>;
  // @ts-expect-error "other" is missing
  ({ greeting: 'Hallo {{name}}', posts: { one: '{{count}} bericht' } }) satisfies Translation<English>;
});

it('asks for the values that a text needs', () => {
  expectTypeOf<MessageArguments<'Hello'>>().toEqualTypeOf<[]>();
  expectTypeOf<{ name: string }>().toExtend<MessageArguments<English['greeting']>[0]>();
  expectTypeOf<{ nam: string }>().not.toExtend<MessageArguments<English['greeting']>[0]>();
  expectTypeOf<{ count: number }>().toExtend<MessageArguments<English['posts']>[0]>();
  expectTypeOf<{ count: string }>().not.toExtend<MessageArguments<English['posts']>[0]>();
});
