export { Link as RouteLink } from 'react-router';
