/** When a public name can be another one. Times are those of the backend's clock. */
export interface RenameLimits {
  readonly changeAllowed: boolean;
  readonly nextAllowedAt: string | null;
  readonly renamesRemaining: number;
  /** For so long nobody else can have the former name, and it leads to the present one. */
  readonly oldReservedUntil: string | null;
}

export const readRenameLimits = (reply: Readonly<Record<string, unknown>>): RenameLimits => ({
  changeAllowed: reply.changeAllowed !== false,
  nextAllowedAt: toText(reply.nextAllowedAt),
  renamesRemaining: typeof reply.renamesRemaining === 'number' ? reply.renamesRemaining : 0,
  oldReservedUntil: toText(reply.oldReservedUntil),
});

const toText = (value: unknown) => (typeof value === 'string' && value ? value : null);
