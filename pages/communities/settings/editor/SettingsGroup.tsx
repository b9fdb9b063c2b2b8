import { type ReactNode, useId } from 'react';

interface SettingsGroupFrameProps {
  /** Others lead people to it by this name. */
  part?: string;
  title: string;
  hint: string;
  children: ReactNode;
}

/** Some settings that belong together, with what they are about. */
export function SettingsGroup({ part, title, hint, children }: SettingsGroupFrameProps) {
  const id = useId();
  return (
    <section className="communities-settings-group" aria-labelledby={id} data-part={part}>
      <header>
        <h3 id={id}>{title}</h3>
        <p>{hint}</p>
      </header>
      {children}
    </section>
  );
}
