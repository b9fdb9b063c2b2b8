/** What the service asks of everybody who registers. */
export interface RegistrationIdentity {
  readonly fullName: string;
  /** The normalised handle. */
  readonly username: string;
  /** YYYY-MM-DD. */
  readonly birthDate: string;
  /** Two capital letters. */
  readonly country: string;
}

export declare function normalizeHandleCandidate(typed: string): string;
export declare function isValidHandleCandidate(typed: string): boolean;
export declare function isValidFullName(typed: string): boolean;

/** YYYY-MM-DD, or null for a day that never was. */
export declare function parseBirthDate(typed: { day: string; month: string; year: string }): string | null;

/** Always true for Turkey, where the gateway decides. */
export declare function passesRegistrationAgeCheck(
  birthDate: string,
  country: string,
  minimumAge: number,
  now: Date,
): boolean;
