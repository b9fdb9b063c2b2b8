import { useState } from 'react';

/**
 * For what people choose and see at once. Their last choice shows until it is answered, and from then on what is stored:
 * `answered` has brought that up to date before it ends. The subject says what a choice is about, as the view may be about
 * something else by then.
 */
export function useChoices<Value>() {
  const [open, setOpen] = useState<ReadonlyMap<string, { readonly value: Value }>>(new Map());
  return {
    show: (subject: string, stored: Value): Value => (open.get(subject) ?? { value: stored }).value,
    async choose(subject: string, value: Value, answered: Promise<void>): Promise<void> {
      const choice = { value };
      setOpen(last => new Map(last).set(subject, choice));
      await answered;
      setOpen(last => (last.get(subject) === choice ? new Map([...last].filter(([key]) => key !== subject)) : last));
    },
  };
}
