import { iconDrawings } from 'virtual:icon-drawings';
import { provideDrawings } from './Icon.tsx';

// Imported for this effect: tests and windows without icons don't have to load a hundred kilobytes of them.
provideDrawings(iconDrawings);
