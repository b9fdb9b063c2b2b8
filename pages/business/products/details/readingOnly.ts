import { type FunctionComponent, memo } from 'react';
import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import type { PartProps } from './partProps.ts';

/** A letter that somebody types in one part doesn't draw the hundred fields of the others. */
export function readingOnly<Read extends keyof StructuredProductDetails, Props extends PartProps<Read>>(
  names: readonly Read[],
  Part: FunctionComponent<Props>,
) {
  return memo(Part, ({ details: before, ...others }, { details, ...next }) => {
    const stays = names.every(name => before[name] === details[name]);
    return stays && Object.entries(next).every(([name, value]) => others[name as keyof typeof others] === value);
  });
}
