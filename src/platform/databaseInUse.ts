/** Another tab of the browser has the database open. */
export class DatabaseInUse extends Error {
  name = 'DatabaseInUse';
}
