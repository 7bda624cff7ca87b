export { secrets as secureStore } from './keyValue';
