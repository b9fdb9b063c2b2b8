import { ProgramDialog } from '../dialogs/ProgramDialog.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { programNames, programs } from '../plan/vocabulary.ts';

/** What people can apply for. */
export function Programs() {
  const { t, show } = usePlanning();
  return (
    <ul className="planning-programs">
      {programs.map(program => (
        <li key={program}>
          <button type="button" className="planning-tile" onClick={() => show(<ProgramDialog program={program} />)}>
            <strong>{programNames[program]}</strong>
            <span>{t(`programAbout.${program}`)}</span>
            <small>{t(`programRule.${program}`)}</small>
          </button>
        </li>
      ))}
    </ul>
  );
}
