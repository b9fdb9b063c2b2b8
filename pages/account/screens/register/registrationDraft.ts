/** What somebody has typed to register. */
export interface RegistrationDraft {
  readonly fullName: string;
  readonly username: string;
  /**
   * Day, month and year are kept apart as text, so that a date can be half typed; '' means
   * missing.
   */
  readonly day: string;
  readonly month: string;
  readonly year: string;
  /**
   * A country code, or null before a choice.
   */
  readonly country: string | null;
  readonly email: string;
  readonly password: string;
  readonly hasAcceptedTerms: boolean;
  readonly hasReadPrivacy: boolean;
}

/**
 * Both the start and the state to which `RegisterScreen` returns an underage draft.
 */
export const emptyRegistration: RegistrationDraft = {
  fullName: '',
  username: '',
  day: '',
  month: '',
  year: '',
  country: null,
  email: '',
  password: '',
  hasAcceptedTerms: false,
  hasReadPrivacy: false,
};
