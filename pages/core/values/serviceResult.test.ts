import type { ReactNode } from 'react';
import { expectTypeOf, test } from 'vitest';
import type { ServiceError } from './serviceResult.ts';

test('the compiler lets no screen show the sentence that is meant for the log', () => {
  expectTypeOf<NonNullable<ServiceError['message']>>().not.toExtend<string>();
  expectTypeOf<NonNullable<ServiceError['message']>>().not.toExtend<ReactNode>();
});
