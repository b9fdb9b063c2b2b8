import { Fragment, type ReactNode } from 'react';
import { Mention } from './mentions/Mention.tsx';
import { useMentions } from './mentions/useMentions.ts';

interface MentionTextProps {
  body: string;
  currentUserId: string;
  renderPlain: (text: string, key: string) => ReactNode;
}

/** A text with the people whom it names; what stands between them goes to `renderPlain`. */
export function MentionText({ body, currentUserId, renderPlain }: MentionTextProps) {
  const mentions = useMentions(body, currentUserId);
  const rest = body.slice(mentions.at(-1)?.end ?? 0);
  return (
    <>
      {mentions.map(({ start, raw, person, callsYou }, at) => {
        const before = body.slice(mentions[at - 1]?.end ?? 0, start);
        return (
          <Fragment key={start}>
            {before && renderPlain(before, 'before')}
            <Mention name={raw} person={person} callsYou={callsYou} />
          </Fragment>
        );
      })}
      {rest && renderPlain(rest, 'rest')}
    </>
  );
}
