/*
 * Describes the businesses of the demo world as plain data, with a type that keeps the entries
 * complete. Nothing is computed here; followers are named people plus a bare count of others.
 */
import type { PersonName } from './people.ts';

/**
 * Everything is required but the website and the verification, which the second entry goes
 * without.
 */
export interface BusinessPlan {
  readonly slug: string;
  readonly name: string;
  readonly industry: string;
  readonly bio: string;
  readonly description: string;
  readonly country: string;
  readonly founded: number;
  readonly website?: string;
  /**
   * Either true or left out; the type does not accept false.
   */
  readonly isVerified?: true;
  /**
   * Comes on top of the count below: four names and 124 others make 128 followers for the first
   * business.
   */
  readonly followers: readonly PersonName[];
  /** How many others follow it. */
  readonly strangers: number;
}

/** Businesses with a page of their own. */
export const businesses: readonly BusinessPlan[] = [
  {
    slug: 'atolye-isik',
    name: 'Atölye Işık',
    industry: 'Lamps and light',
    bio: 'A small workshop in İzmir that makes lamps you can take apart, mend and keep.',
    description:
      'Three people, one lathe and a window to the harbour. Every lamp comes with its drawing, and every part of it can be ordered again.',
    country: 'TR',
    founded: 2016,
    website: 'https://atolye-isik.example/',
    isVerified: true,
    followers: ['emre', 'deniz', 'mira', 'jonas'],
    strangers: 124,
  },
  {
    slug: 'kiln-and-clay',
    name: 'Kiln & Clay',
    industry: 'Ceramics',
    bio: 'Cups for people who hold them with both hands.',
    description: 'Fired twice a month, in a kiln that is older than the potter. The shop opens again in spring.',
    country: 'PT',
    founded: 2021,
    followers: ['samir'],
    strangers: 17,
  },
];
