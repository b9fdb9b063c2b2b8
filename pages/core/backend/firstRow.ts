/** What a procedure answered: some give their one row in a list, others the row itself. */
export const firstRow = <Row>(reply: Row | readonly Row[] | null): Row | undefined =>
  (Array.isArray(reply) ? reply[0] : reply) ?? undefined;
