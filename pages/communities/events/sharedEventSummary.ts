type EventAnswer =
  'interested' | 'going' | 'maybe' | 'not_going' | 'waitlisted' | 'pending_approval' | 'attended' | 'declined';

/** An event as a message shares it; of one that the reader may not see only that it is gone. */
export type SharedEventSummary =
  | { readonly unavailable: true }
  | {
      readonly unavailable?: never;
      readonly id: string;
      readonly title: string;
      readonly startsAt: string;
      readonly endsAt?: string;
      readonly timezone?: string;
      readonly communityId?: string;
      readonly communityName?: string;
      readonly locationType?: string;
      readonly coverImage?: string;
      readonly attendeeCount: number;
      readonly currentUserRsvp?: EventAnswer;
      readonly status: string;
    };
