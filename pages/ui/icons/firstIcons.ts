import { iconDrawings } from 'virtual:first-icon-drawings';
import { provideDrawings } from './Icon.tsx';

// All that is shown before the workspace, which brings the others.
provideDrawings(iconDrawings);
