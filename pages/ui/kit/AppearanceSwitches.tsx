import { useEffect, useState } from 'react';
import { Segmented } from '#ui/choices/Segmented.tsx';

const switches = {
  theme: ['light', 'dark'],
  density: ['comfortable', 'compact'],
  'text-size': ['default', 'large', 'extra-large'],
  'interface-scale': ['0.9', '1', '1.1', '1.25'],
  'high-contrast': ['false', 'true'],
  'reduced-motion': ['false', 'true'],
  'focus-ring-strong': ['false', 'true'],
};
const first: Record<string, string> = { 'interface-scale': '1' };

/** Sets the document attributes that the tokens obey, and keeps them in the address. */
export function AppearanceSwitches() {
  const [chosen, setChosen] = useState(() => {
    const asked = new URLSearchParams(location.search);
    return Object.entries(switches).map(
      ([name, values]) => [name, asked.get(name) ?? first[name] ?? values[0] ?? ''] as const,
    );
  });
  useEffect(() => {
    const root = document.documentElement;
    for (const [name, value] of chosen) root.setAttribute(`data-${name}`, value);
    root.style.zoom = root.getAttribute('data-interface-scale') ?? '1';
    history.replaceState(null, '', `?${new URLSearchParams(chosen.map(pair => [...pair]))}`);
  }, [chosen]);
  return (
    <div className="ui-kit-switches">
      {chosen.map(([name, value]) => (
        <div key={name}>
          <small>{name.replaceAll('-', ' ')}</small>
          <Segmented
            label={name}
            options={(switches[name as keyof typeof switches] ?? []).map(option => ({
              value: option,
              label: { true: 'on', false: 'off' }[option] ?? option,
            }))}
            value={value}
            onChange={next => setChosen(chosen.map(pair => (pair[0] === name ? [name, next] : pair)))}
          />
        </div>
      ))}
    </div>
  );
}
