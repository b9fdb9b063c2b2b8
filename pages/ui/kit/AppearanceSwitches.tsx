import { useEffect, useState } from 'react';

const switches = {
  theme: ['light', 'dark'],
  density: ['comfortable', 'compact'],
  'text-size': ['default', 'large', 'extra-large'],
  'interface-scale': ['1', '0.9', '1.1', '1.25'],
  'high-contrast': ['false', 'true'],
  'reduced-motion': ['false', 'true'],
  'focus-ring-strong': ['false', 'true'],
};

/** Sets the document attributes that the tokens obey, and keeps them in the address. */
export function AppearanceSwitches() {
  const [chosen, setChosen] = useState(() => new URLSearchParams(location.search));
  useEffect(() => {
    for (const [name, [first]] of Object.entries(switches)) {
      document.documentElement.setAttribute(`data-${name}`, chosen.get(name) ?? first ?? '');
    }
    document.documentElement.style.zoom = chosen.get('interface-scale') ?? '1';
    history.replaceState(null, '', `?${chosen}`);
  }, [chosen]);
  return (
    <div className="ui-kit-switches">
      {Object.entries(switches).map(([name, values]) => (
        <label key={name}>
          {name}
          <select
            value={chosen.get(name) ?? values[0]}
            onChange={event =>
              setChosen(new URLSearchParams({ ...Object.fromEntries(chosen), [name]: event.target.value }))
            }
          >
            {values.map(value => (
              <option key={value}>{value}</option>
            ))}
          </select>
        </label>
      ))}
    </div>
  );
}
