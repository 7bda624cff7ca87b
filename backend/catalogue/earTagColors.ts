/*
 * Builds the list of ear tag colors from a table of color names and hex codes.
 */
import { BUILT_IN_LISTS_CHANGED_ON } from './builtInListsChangedOn';

/**
 * Ids follow the order here: White is 1, Yellow 2. Inserting a color renumbers those after it.
 */
const COLOR_CODES = {
  White: '#FFFFFF',
  Yellow: '#FFD21F',
  Orange: '#FF8A1F',
  Red: '#E5322D',
  Pink: '#F58FB5',
  Purple: '#8E5BC0',
  Blue: '#2F7DE1',
  Green: '#3BA55D',
};

/** Colors of ear tags. `description` contains the color code. */
export const EAR_TAG_COLORS = Object.entries(COLOR_CODES).map(([name, description], index) => ({
  id: index + 1,
  name,
  description,
  specieId: 1,
  createdOn: BUILT_IN_LISTS_CHANGED_ON,
  modifiedOn: BUILT_IN_LISTS_CHANGED_ON,
}));

/**
 * Points to White, the first entry.
 */
export const DEFAULT_EAR_TAG_COLOR_ID = 1;
