interface Refusal {
  readonly code: string;
  readonly message: string;
}

/** What Postgres itself means by its codes. */
const meanings: Readonly<Record<string, string>> = {
  /** Somebody else was faster. */
  40001: 'VERSION_CONFLICT',
  /** It is there already. */
  23505: 'VALIDATION_ERROR',
};
const anyReason = /^[A-Z]+(?:_[A-Z]+)+$/;

/**
 * Procedures use the database's codes with a reason of their own in the message, which goes first. `reasons` are those
 * that a procedure is known to give: with any other it means what its code does.
 */
export function readReason<Given extends Refusal>(refusal: Given, reasons?: readonly string[]): Given | Refusal {
  const isNamed = reasons ? reasons.includes(refusal.message) : anyReason.test(refusal.message);
  const code = isNamed ? undefined : meanings[refusal.code];
  return code ? { code, message: '' } : refusal;
}
