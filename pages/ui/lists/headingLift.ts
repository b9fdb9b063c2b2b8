import { createContext } from 'react';

/**
 * Groups and what lies in them have headings of the third and the fourth level, as in a dialog. By so many levels they lie
 * higher: 1 straight below the title of a page, 2 for things that stand there without a group. Nobody who goes from
 * heading to heading then looks for one that was left out.
 */
export const HeadingLift = createContext<0 | 1 | 2>(0);
